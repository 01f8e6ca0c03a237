import { useIntersectionObserver } from '@vueuse/core'

type Observed = Parameters<typeof useIntersectionObserver>

/** Tells whether an element is in view. A busy browser hands over several changes at once: only the last one holds. */
export const useInView = (element: Observed[0], tell: (isInView: boolean) => void, options?: Observed[2]) =>
  useIntersectionObserver(element, (changes) => tell(changes.at(-1)!.isIntersecting), options)
