/*
 * Loads the real worker with stubbed worker globals, hands its fetch listeners a made-up event and
 * awaits what they respond with. The stubbed cache never holds anything, so each request reaches
 * the stubbed server.
 */
import { expect, it, vi } from 'vitest'

/** Starts the service worker in the test's page, and gives what answers a request for a script. */
async function startWorker() {
  const hears: EventListener[] = []
  class FetchEvent extends Event {
    answer?: Promise<Response>
    request = new Request('http://localhost:3000/assets/page.js')
    waitUntil() {}
    respondWith(answer: Promise<Response>) {
      this.answer = answer
    }
  }
  const inWorkers = {
    FetchEvent,
    ExtendableEvent: Event,
    addEventListener: (kind: string, hear: EventListener) => kind === 'fetch' && hears.push(hear),
    caches: { match: async () => undefined, open: async () => ({ put: async () => {} }) },
    skipWaiting: () => {},
    __WB_MANIFEST: [],
    __WB_DISABLE_DEV_LOGS: true,
  }
  for (const [name, value] of Object.entries(inWorkers)) vi.stubGlobal(name, value)
  // Imported only now, because the module uses these globals and adds its listeners as soon as it
  // loads.
  await import('./worker')
  return () => {
    const event = new FetchEvent('fetch')
    hears.forEach((hear) => hear(event))
    return event.answer!
  }
}

it('tries again for some seconds to get a script, since older browsers never ask for it a second time', async () => {
  const ask = await startWorker()
  vi.useFakeTimers()
  const file = (type: string, body: string) => new Response(body, { headers: { 'Content-Type': type } })
  // The first try fails, the second gets a 503, and the third gets HTML and at once fetches again,
  // which brings the script. Every later call is rejected.
  const server = vi
    .fn<() => Promise<Response>>()
    .mockRejectedValue(new TypeError('Failed to fetch'))
    .mockRejectedValueOnce(new TypeError('Failed to fetch'))
    .mockResolvedValueOnce(new Response('', { status: 503 }))
    .mockResolvedValueOnce(file('text/html', '<!doctype html>'))
    .mockResolvedValueOnce(file('text/javascript', 'export {}'))
  vi.stubGlobal('fetch', server)

  const found = ask().then((answer) => answer.text())
  await vi.advanceTimersByTimeAsync(5000)
  expect(await found).toBe('export {}')

  // The expectation is attached before the clock moves, so that the rejection is already handled
  // when it comes. The pauses add up to 3 seconds, within the 5 that pass here.
  const missing = expect(ask()).rejects.toThrow('Failed to fetch')
  await vi.advanceTimersByTimeAsync(5000)
  await missing
})
