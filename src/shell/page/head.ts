import { onBeforeUnmount, inject, provide, shallowRef, watch, type InjectionKey, type ShallowRef } from 'vue'
import { useIsShown } from '@/core/openTab'
import { mayDiscard } from '@/core/unsaved'

interface Reloaded {
  load: () => unknown
  form?: { changed: boolean; saving: boolean; reset: () => void }
}
interface Head {
  /** The place for buttons of the open tab, once the head is there. */
  actions: ShallowRef<HTMLElement | undefined>
  reloaded: Set<Reloaded>
}
const key: InjectionKey<Head> = Symbol('head')

/** Call it in a page: the parts on it can then add buttons to its head, and to what its refresh button loads. */
export function provideHead() {
  const head: Head = { actions: shallowRef(), reloaded: new Set() }
  provide(key, head)

  return {
    /**
     * Loads everything on the page again, each thing once. Typed text is replaced, so it asks first, and gives false
     * when the person keeps it.
     */
    async refresh() {
      const forms = [...head.reloaded].map(({ form }) => form)
      if (!(await mayDiscard(forms.map((form) => () => form)))) return false
      const answers = new Map<Reloaded['load'], unknown>()
      for (const { load, form } of head.reloaded) {
        if (!answers.has(load)) answers.set(load, load())
        if (form) Promise.resolve(answers.get(load)).then((isNew) => isNew && form.reset())
      }
      return true
    },
  }
}
export const useHead = () => inject(key, undefined)

/**
 * Adds to what the page's refresh button loads while this tab is open. With a `form`, the new data replace what was
 * typed.
 */
export function useRefresh(load: Reloaded['load'], form?: Reloaded['form']) {
  const head = useHead()
  const reloaded = { load, form }
  watch(useIsShown(), (isShown) => head?.reloaded[isShown ? 'add' : 'delete'](reloaded), { immediate: true })
  onBeforeUnmount(() => head?.reloaded.delete(reloaded))
}

const isPlain: InjectionKey<boolean> = Symbol('plain heads')
/** For a frame whose pages have no trail and no help above them, such as the back office. */
export const providePlainHeads = () => provide(isPlain, true)
export const useHasPlainHead = () => inject(isPlain, false)
