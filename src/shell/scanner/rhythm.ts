/** Keys that follow each other closely. */
export interface Typing {
  text: string
  /** Milliseconds from key to key. */
  gaps: number[]
  /** The milliseconds since the key before them, when a person typed until then. */
  lead?: number
}

/** A person may press one or two keys as fast as this, a scanner nearly all. */
export const QUICK = 45
const QUICKEST_HAND = 3
/** On a busy computer, the keys of a scanner can be this far apart. */
const PAUSE = 250
/** The same once it is clear that it is a scanner. */
const LONG_PAUSE = 1000

const isSlow = (gap = 0) => gap >= QUICK
const countSlow = (gaps: number[]) => gaps.filter(isSlow).length

/**
 * Whether it looks like a scanner so far. One pause is allowed, and another one for every four keys. Texts and
 * addresses that a program types are no codes.
 */
export const mayBeCode = ({ text, gaps }: Typing) => countSlow(gaps) <= 1 + gaps.length / 4 && !/[\s@]/.test(text)

const isSurely = (typing: Typing) =>
  mayBeCode(typing) && typing.gaps.length - countSlow(typing.gaps) > QUICKEST_HAND && /\d/.test(typing.text)

/** How long the next key may take. */
export const patienceWith = (typing: Typing) => (isSurely(typing) ? LONG_PAUSE : PAUSE)

/** Adds a key to the typing before it, or begins a new text with it. */
export function goOn(typing: Typing | undefined, key: string, gap: number): Typing {
  if (!typing || gap > patienceWith(typing)) return { text: key, gaps: [] }
  // Two pauses in a row mean that a person types. A scanner may begin with this key, so the text begins anew.
  if (isSlow(gap) && isSlow(typing.gaps.at(-1) ?? typing.lead)) return { text: key, gaps: [], lead: gap }
  return { ...typing, text: typing.text + key, gaps: [...typing.gaps, gap] }
}

/** Whether a scanner has typed this, when Enter or Tab follows after `end` milliseconds. */
export const isCode = (typing: Typing, end: number) =>
  end <= patienceWith(typing) && isSurely({ ...typing, gaps: [...typing.gaps, end] })
