import { inject, provide, type InjectionKey } from 'vue'

const key: InjectionKey<() => boolean> = Symbol('shown')

/** Whether a component's tab is the open one; the others rest out of sight, with what was typed there. */
export const useIsShown = () => inject(key, () => true, false)

export function provideIsShown(isOpen: () => boolean) {
  const isShown = useIsShown()
  provide(key, () => isOpen() && isShown())
}
