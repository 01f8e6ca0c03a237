const LONGEST = 100

/** The id of the build that the server has now, or nothing when what it answers isn't one. */
export async function fetchVersion(): Promise<string | undefined> {
  try {
    const answer = await fetch('/version.txt', { cache: 'no-store' })
    const text = answer.ok ? (await answer.text()).trim() : ''
    return text && text.length <= LONGEST && !text.startsWith('<') ? text : undefined
  } catch {
    return undefined
  }
}
