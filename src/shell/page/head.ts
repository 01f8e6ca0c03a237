import { onBeforeUnmount, onMounted, inject, provide, shallowRef, type InjectionKey, type ShallowRef } from 'vue'

interface Head {
  /** Where the buttons of the open tab stand, once the head is there. */
  actions: ShallowRef<HTMLElement | undefined>
  /** What loads anew by the page's refresh button. */
  loads: Set<() => unknown>
}
const key: InjectionKey<Head> = Symbol('head')

/** For what is a page: what stands on it can add to its head. */
export function provideHead() {
  const head: Head = { actions: shallowRef(), loads: new Set() }
  provide(key, head)
  return head
}
export const useHead = () => inject(key, undefined)

/** What the page's refresh button loads anew as well. */
export function useRefresh(load: () => unknown) {
  const head = useHead()
  onMounted(() => head?.loads.add(load))
  onBeforeUnmount(() => head?.loads.delete(load))
}
