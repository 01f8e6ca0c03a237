/** Keys that follow each other closely. */
export interface Typing {
  text: string
  /** Milliseconds from key to key. */
  gaps: number[]
  /** The milliseconds since the key before them, when a person typed until then. */
  lead?: number
}

/** A hand is that fast for a stroke or two, a scanner nearly always. */
export const QUICK = 45
const QUICKEST_HAND = 3
/** How long a busy computer may hold up a scanner within a code. */
const PAUSE = 250
/** How long it may do so once no hand can have typed what is there. */
const LONG_PAUSE = 1000

const isSlow = (gap = 0) => gap >= QUICK
const countSlow = (gaps: number[]) => gaps.filter(isSlow).length

/**
 * As far as one can tell yet: one pause is forgiven, and another one for every four keys. A text or an address that a
 * program types isn't a code.
 */
export const mayBeCode = ({ text, gaps }: Typing) => countSlow(gaps) <= 1 + gaps.length / 4 && !/[\s@]/.test(text)

const isSurely = (typing: Typing) =>
  mayBeCode(typing) && typing.gaps.length - countSlow(typing.gaps) > QUICKEST_HAND && /\d/.test(typing.text)

/** How long the next key may take. */
export const patienceWith = (typing: Typing) => (isSurely(typing) ? LONG_PAUSE : PAUSE)

/** What a key makes of the typing before it. */
export function goOn(typing: Typing | undefined, key: string, gap: number): Typing {
  if (!typing || gap > patienceWith(typing)) return { text: key, gaps: [] }
  // Two pauses in a row are a person's. A scanner may cut in at any time.
  if (isSlow(gap) && isSlow(typing.gaps.at(-1) ?? typing.lead)) return { text: key, gaps: [], lead: gap }
  return { ...typing, text: typing.text + key, gaps: [...typing.gaps, gap] }
}

/** Whether a scanner has typed it, when Enter or Tab comes after so many milliseconds. */
export const isCode = (typing: Typing, end: number) =>
  end <= patienceWith(typing) && isSurely({ ...typing, gaps: [...typing.gaps, end] })
