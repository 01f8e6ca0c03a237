import { watchEffect } from 'vue'
import { useTheme } from 'vuetify'

/** Makes the body dark in the dark theme: it can be seen when somebody pulls a page beyond its end. */
export function useDarkBody() {
  const { name } = useTheme().global
  watchEffect((onCleanup) => {
    if (name.value !== 'dark') return
    document.body.classList.add('dark-theme-body')
    onCleanup(() => document.body.classList.remove('dark-theme-body'))
  })
}
