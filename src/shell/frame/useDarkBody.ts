import { watchEffect } from 'vue'
import { useTheme } from 'vuetify'

/** What shows behind a page that is pulled beyond its end is as dark as the page. */
export function useDarkBody() {
  const { name } = useTheme().global
  watchEffect((onCleanup) => {
    if (name.value !== 'dark') return
    document.body.classList.add('dark-theme-body')
    onCleanup(() => document.body.classList.remove('dark-theme-body'))
  })
}
