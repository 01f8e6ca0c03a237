/** A text as a search compares it: without case and accents, which nobody types at a busy desk. */
export const searchable = (text: unknown) =>
  String(text ?? '')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()

/**
 * Finds the records whose texts hold what was typed. The texts are prepared once, so that thousands answer at once.
 * With `bestFirst`, for lists whose first choice Enter takes, those lead that begin with it, then those with such a word.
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
 * How far a text is from what was typed, where it comes nearest: the share of letters missing, added or mistaken. Each
 * letter before that place can add to it, too.
 */
function distance(text: string, typed: string, perLetterBefore = 0) {
  // The fewest mistakes with which each end of the text so far matches the letters typed so far.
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

/** What is typed is usually how a name or a number begins. */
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

/** Whether somewhere in a text stands about what was typed. */
export const isNear = (text: string, typed: string) => distance(text, typed) <= TOLERANCE
