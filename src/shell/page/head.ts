import { onBeforeUnmount, inject, provide, shallowRef, watch, type InjectionKey, type ShallowRef } from 'vue'
import { mayDiscard } from '@/core/unsaved'
import { useIsShown } from './shown'

interface Reloaded {
  load: () => unknown
  form?: { changed: boolean; saving: boolean; reset: () => void }
}
interface Head {
  /** Where the buttons of the open tab stand, once the head is there. */
  actions: ShallowRef<HTMLElement | undefined>
  reloaded: Set<Reloaded>
}
const key: InjectionKey<Head> = Symbol('head')

/** For what is a page: what stands on it can add to its head. */
export function provideHead() {
  const head: Head = { actions: shallowRef(), reloaded: new Set() }
  provide(key, head)

  return {
    /** What several parts of the page show is loaded once. Resolves with whether it was: it takes what is typed. */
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
 * What the page's refresh button loads anew as well, while its tab is open. In a form the new data take the place of what
 * was typed.
 */
export function useRefresh(load: Reloaded['load'], form?: Reloaded['form']) {
  const head = useHead()
  const reloaded = { load, form }
  watch(useIsShown(), (isShown) => head?.reloaded[isShown ? 'add' : 'delete'](reloaded), { immediate: true })
  onBeforeUnmount(() => head?.reloaded.delete(reloaded))
}

const isPlain: InjectionKey<boolean> = Symbol('plain heads')
/**
 * For a frame whose pages need neither a trail nor help above them, and whose top bar has the navigation's button on
 * phones, too.
 */
export const providePlainHeads = () => provide(isPlain, true)
export const useHasPlainHead = () => inject(isPlain, false)
