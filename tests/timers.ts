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

/** What a test leaves waiting would act in the midst of the next one. */
export const endTimers = () => started.splice(0).forEach(clearTimeout)
