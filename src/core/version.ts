import { build } from './config'

const LONGEST = 100
const PATIENCE = 10_000

async function ask() {
  try {
    const answer = await fetch('/version.txt', { cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) })
    const text = answer.ok ? (await answer.text()).trim() : ''
    return text && text.length <= LONGEST && !text.startsWith('<') ? text : undefined
  } catch {
    return undefined
  }
}

let asked: Promise<string | undefined> | undefined

/** The id of the build that the server has now, or nothing when what it answers isn't one. */
export const fetchVersion = () => (asked ??= ask().finally(() => (asked = undefined)))

/** Whether the server has another build than this one. Without its word nothing is assumed. */
export async function isOutdated() {
  const version = build && (await fetchVersion())
  return Boolean(version) && version !== build
}
