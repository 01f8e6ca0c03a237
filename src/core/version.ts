import { build } from '@/platform/config'
import { isMissingScript } from '@/platform/http'
import { mayReload } from './unsaved'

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

/**
 * Call it when a script is missing at the second try, too. If the server answers, loading the client anew can bring the
 * script: a new build has replaced it, or the browser remembers that it was missing. All did before the summer of 2026.
 */
export async function reloadClient() {
  if ((await fetchVersion()) && (await mayReload())) location.reload()
}
export const reloadForScript = async (error: unknown) => void (isMissingScript(error) && (await reloadClient()))
