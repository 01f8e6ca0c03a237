import { inject, provide, type InjectionKey } from 'vue'

const key: InjectionKey<() => boolean> = Symbol('shown')

/** Whether the component's tab is the open one. The others stay built but hidden, to keep what was typed there. */
export const useIsShown = () => inject(key, () => true, false)

export function provideIsShown(isOpen: () => boolean) {
  const isShown = useIsShown()
  provide(key, () => isOpen() && isShown())
}
