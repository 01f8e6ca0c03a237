import type { FunctionalComponent } from 'vue'

/**
 * Keeps a failure to itself: when a record lacks a value that its drawing needs, only what stands within this stays
 * empty, and not the rest of the list. The browser's console still tells the failure.
 */
const SinglePart: FunctionalComponent = (_, { slots }) => slots.default?.()

export default SinglePart
