/**
 * Nobody types accents or capitals at a busy desk, so searches compare texts without them. Pasted texts hold tabs and
 * blanks that never break.
 */
export const searchable = (text: unknown) =>
  String(text ?? '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[^\S\n]+/g, ' ')
    .toLowerCase()

/**
 * Gives a function that finds the records with a typed text. Their texts are prepared once, which makes it quick for
 * thousands. With `bestFirst`, texts that begin with the typed text come first, then those in which a later word does:
 * for lists in which Enter takes the first choice.
 */
export function searcher<Item>(items: Item[], textsOf: (item: Item) => unknown[], { bestFirst = false } = {}) {
  let texts: string[] | undefined
  return (typed: string | null | undefined) => {
    const wanted = searchable(typed).trim()
    if (!wanted) return items
    texts ??= items.map((item) => searchable(textsOf(item).join('\n')))
    const places = texts.map((text) => {
      if (!text.includes(wanted)) return undefined
      if (!bestFirst || text.startsWith(wanted)) return 0
      return text.includes(` ${wanted}`) ? 1 : 2
    })
    return [0, 1, 2].flatMap((place) => items.filter((_, index) => places[index] === place))
  }
}

/** How much of a typed text may be wrong: four letters of ten. */
const TOLERANCE = 0.4

/**
 * The share of wrong letters (missing, added or mistaken) at the place in a text that fits best. With
 * `perLetterBefore`, a place further into the text counts as worse.
 */
function distance(text: string, typed: string, perLetterBefore = 0) {
  // For 0, 1, 2 … typed letters: the fewest mistakes with which they match a piece of the text that ends at `letter`.
  let row = Array.from({ length: typed.length + 1 }, (_, index) => index)
  let least = typed.length
  let before = 0
  for (const letter of text) {
    const next = [++before * perLetterBefore * typed.length]
    for (let index = 0; index < typed.length; index++) {
      const mistaken = row[index]! + Number(typed[index] !== letter)
      next.push(Math.min(mistaken, row[index + 1]! + 1, next[index]! + 1))
    }
    row = next
    least = Math.min(least, row[typed.length]!)
  }
  return least / typed.length
}

/** People mostly type how a name or a number begins, so an early place is better. */
const PER_LETTER_BEFORE = 0.01

/** The records with a text that comes near what was typed, the nearest first. */
export function nearest<Item>(items: Item[], textsOf: (item: Item) => unknown[], typed: string | null | undefined) {
  const wanted = searchable(typed).trim()
  if (!wanted) return items
  const distanceOf = (item: Item) =>
    Math.min(...textsOf(item).map((text) => distance(searchable(text), wanted, PER_LETTER_BEFORE)))
  return items
    .map((item) => ({ item, distance: distanceOf(item) }))
    .filter((found) => found.distance <= TOLERANCE)
    .sort((one, other) => one.distance - other.distance)
    .map(({ item }) => item)
}

/** Whether a text contains what was typed, with some mistakes allowed. */
export const isNear = (text: string, typed: string) => distance(text, typed) <= TOLERANCE
