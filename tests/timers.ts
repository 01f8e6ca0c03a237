/** All timers of the page since the last `endTimers`. */
const started: ReturnType<typeof setTimeout>[] = []

for (const name of ['setTimeout', 'setInterval'] as const) {
  const start = globalThis[name] as (...input: unknown[]) => (typeof started)[number]
  const noted = (...input: unknown[]) => {
    const timer = start(...input)
    started.push(timer)
    return timer
  }
  globalThis[name] = Object.assign(noted, start) as never
}

/** Ends the timers that a test has left: they would go off in the middle of the next one. */
export const endTimers = () => started.splice(0).forEach(clearTimeout)
