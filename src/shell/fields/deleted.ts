/**
 * The `item-props` of a `v-select` that chooses a record. The chosen one may have been deleted. Only its id is left
 * then, which tells people nothing, so "-" is shown.
 */
export const dashIfDeleted = (item: unknown) => (typeof item === 'object' || item === '' ? undefined : { title: '-' })
