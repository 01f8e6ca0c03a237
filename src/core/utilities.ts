const characters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'

/** For ids of elements and versions of pictures. It can be guessed, so never use it for secrets. */
export const randomString = (length: number) =>
  Array.from({ length }, () => characters[Math.floor(Math.random() * characters.length)]).join('')

/** Runs what may wait until the screen has been drawn. Safari has no idle callback. */
export const whenIdle = (run: () => void) =>
  'requestIdleCallback' in window ? requestIdleCallback(run, { timeout: 2000 }) : setTimeout(run, 200)

export const capitalizeFirstLetter = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** How many different values the records have under a key. */
export const getUniqueKeyLengthFromArray = <Item>(records: Item[] | null | undefined, key: keyof Item) =>
  new Set(records?.map((record) => record[key])).size

export const playBeep = () => new Audio('/audio/beep.mp3').play().catch(() => {}) // refused before the first click

/** Tells whether the text is in the clipboard now: the browser may refuse, or have none. */
export async function copyToClipboard(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}

/** Whether two values have the same content. */
export const isSame = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other)

/**
 * Whether two values mean the same choice: the service may give the number 20 as the text "20", and a switch that is on
 * as 1, "1" or true. Nothing chosen (null or "") isn't 0, and texts are only the same when they are equal.
 */
export function isSameChoice(one: unknown, other: unknown) {
  if (typeof one === typeof other) return one === other || (typeof one === 'object' && isSame(one, other))
  const isPlain = (value: unknown) => typeof value !== 'object' && value !== ''
  return isPlain(one) && isPlain(other) && Number(one) === Number(other)
}

/** What tells a record apart, also when its list has loaded again: its id. Anything else is only itself. */
export const identityOf = (value: unknown) => (typeof value === 'object' && value && 'id' in value ? value.id : value)

/** The choices that are offered, and those that a record has already, though they may not be offered any more. */
export const choicesOf = <Choice extends { id: number }>(offered: Choice[], own?: Choice[] | null) => [
  ...offered,
  ...(own ?? []).filter(({ id }) => !offered.some((choice) => choice.id === id)),
]
