/** A text as a search compares it: without case and accents, which nobody types at a busy desk. */
export const searchable = (text: unknown) =>
  String(text ?? '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()

/** Finds the records whose texts hold what was typed. The texts are prepared once, so that thousands answer at once. */
export function searcher<Item>(items: Item[], textsOf: (item: Item) => unknown[]) {
  let texts: string[] | undefined
  return (typed: string | null | undefined) => {
    const wanted = searchable(typed).trim()
    if (!wanted) return items
    texts ??= items.map((item) => searchable(textsOf(item).join('\n')))
    return items.filter((_, index) => texts![index]!.includes(wanted))
  }
}
