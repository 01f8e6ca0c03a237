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

const HOUR = 3_600_000

/**
 * Loads the client anew for what stays missing though the server answers: a new build has replaced the script, and only the
 * server knows its new name, or the browser remembers that it was missing. All did so before the summer of 2026. For each
 * build this is done once an hour at most, or a script that never comes would reload the client forever.
 */
export async function reloadFor(missing: string, reload = () => location.reload()) {
  const key = `reloaded ${build} ${missing}`
  if (Date.now() - Number(sessionStorage.getItem(key)) < HOUR) return false
  if (!(await mayReload())) return false
  sessionStorage.setItem(key, String(Date.now()))
  reload()
  return true
}
/** Call it when a script is missing at the second try, too. */
export const reloadForScript = async (error: unknown) =>
  void (isMissingScript(error) && (await fetchVersion()) && (await reloadFor((error as Error).message)))
