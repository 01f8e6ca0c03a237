import { build } from '@/platform/config'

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

/** The id of the build on the server, or nothing if it can't be had. */
export const fetchVersion = () => (asked ??= ask().finally(() => (asked = undefined)))

/** Whether the server has a newer build. False when that can't be found out. */
export async function isOutdated() {
  const version = build && (await fetchVersion())
  return Boolean(version) && version !== build
}
