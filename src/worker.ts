/// <reference lib="webworker" />
import { CacheableResponsePlugin } from 'workbox-cacheable-response'
import { cleanupOutdatedCaches, matchPrecache, precacheAndRoute } from 'workbox-precaching'
import { RangeRequestsPlugin } from 'workbox-range-requests'
import { registerRoute } from 'workbox-routing'
import { CacheFirst, NetworkFirst, type StrategyHandler } from 'workbox-strategies'

declare const self: ServiceWorkerGlobalScope

const PAGES = 'pages'

/**
 * Addresses that the service answers. They are never cached: an old answer would hide that the service is down, or show
 * one person's data to the next.
 */
const isService = ({ pathname }: URL) => /^\/(api|sanctum|broadcasting|impersonate)\//.test(pathname)
const onlyComplete = new CacheableResponsePlugin({ statuses: [200] })
/** Files of the client that have the same name in every build. */
const isOwnFile = ({ pathname }: URL) =>
  /^\/((audio|icons|public-download)\/|(favicon|manifest|version)\.\w+$)/.test(pathname)

type Stored = { event: ExtendableEvent; request: Request; cachedResponse?: Response }
const isPage = (event: ExtendableEvent) => (event as FetchEvent).request.mode === 'navigate'
/**
 * Every address of the client has the same page. It is stored once, as "/", since an address may contain the secret of
 * an e-mailed link. Pages of the service at the same origin aren't stored: they could still be read after somebody has
 * signed out.
 */
const onlyOwnPage = {
  cacheKeyWillBeUsed: async ({ event, request }: Stored) => (isPage(event) ? '/' : request),
  cacheWillUpdate: async ({ event, response }: { event: ExtendableEvent; response: Response }) =>
    isPage(event) && !(await response.clone().text()).includes('window.kavoro = ') ? null : response,
}
async function forgetOthers() {
  const cache = await caches.open(PAGES)
  for (const request of await cache.keys()) {
    const url = new URL(request.url)
    if (url.pathname !== '/' && !isOwnFile(url)) await cache.delete(request)
  }
}
/**
 * The client opens even when the server fails or doesn't answer: then the stored page is used, which is the same for
 * every address.
 */
const opensWithoutServer = {
  fetchDidSucceed: async ({ event, response }: { event: ExtendableEvent; response: Response }) => {
    if (isPage(event) && response.status >= 500) throw new Error(`Status ${response.status}`)
    return response
  },
  cachedResponseWillBeUsed: async ({ event, request, cachedResponse }: Stored) => {
    if (isPage(event)) return cachedResponse ?? matchPrecache('/index.html')
    return request.cache === 'no-store' ? undefined : cachedResponse // such a request wants the newest file, or none
  },
}

const isShell = ({ ok, headers }: Response) => ok && Boolean(headers.get('Content-Type')?.startsWith('text/html'))
/**
 * While a new build is uploaded, a web server may answer with the page shell in place of a script. Stored as a script,
 * it would keep the client from opening on this device ever again. The browser's own cache may hold it, too, so the
 * second try goes past that cache.
 */
const neverTheShell = {
  cachedResponseWillBeUsed: async ({ cachedResponse }: Stored) =>
    cachedResponse && isShell(cachedResponse) ? undefined : cachedResponse,
  async fetchDidSucceed({ request, response }: { request: Request; response: Response }) {
    const file = isShell(response) ? await fetch(request, { cache: 'reload' }) : response
    if (file.status >= 500) throw new TypeError(`No answer: ${request.url}`)
    return isShell(file) ? new Response(null, { status: 404 }) : file
  },
}

const PAUSES = [0, 1000, 2000]
/**
 * Tries for some seconds to get a file while the network or the server fails. Browsers older than the summer of 2026
 * remember that a script was missing, and don't ask for it again until the client is loaded anew.
 */
class Persistent extends CacheFirst {
  override async _handle(request: Request, handler: StrategyHandler) {
    for (const pause of PAUSES)
      try {
        return await super._handle(request, handler)
      } catch {
        if (!navigator.onLine) break
        await new Promise((resolve) => setTimeout(resolve, pause))
      }
    return super._handle(request, handler)
  }
}

/**
 * A script that comes from a cache is stored in its compiled form, too. On a slow computer that stops the third start of
 * each build for a third of a second, and nothing uses it later: scripts are compiled while they load. The browser does
 * no such thing with an answer that is made here.
 */
const neverStoredCompiled = {
  handlerWillRespond: async ({ request, response }: { request: Request; response: Response }) =>
    request.destination === 'script' ? new Response(response.body, response) : response,
}

self.skipWaiting()
self.addEventListener('activate', (event) => event.waitUntil(Promise.all([self.clients.claim(), forgetOthers()])))

// Pictures in texts that others have written are fetched without cookies. Their address could redirect to one of the
// service's, which would then act for the person who is signed in.
self.addEventListener('fetch', (event) => {
  const { destination, referrerPolicy } = event.request
  if (destination === 'image' && referrerPolicy === 'no-referrer')
    event.respondWith(fetch(new Request(event.request, { credentials: 'omit', referrerPolicy })))
})

// Requests that a page sends while it closes. The worker has to send them: the browser would drop them together with
// the page.
self.addEventListener('fetch', (event) => {
  if (event.request.keepalive && event.request.method !== 'GET') event.respondWith(fetch(event.request))
})

cleanupOutdatedCaches()
precacheAndRoute(self.__WB_MANIFEST)

registerRoute(
  ({ url, sameOrigin }) => sameOrigin && /\.(mp4|webm)/.test(url.href),
  new CacheFirst({ cacheName: 'videos', plugins: [onlyComplete, new RangeRequestsPlugin()] }),
)
registerRoute(
  ({ url, sameOrigin }) => sameOrigin && url.pathname.startsWith('/assets/'),
  new Persistent({ cacheName: 'assets', plugins: [onlyComplete, neverTheShell, neverStoredCompiled] }),
)
registerRoute(
  ({ url, sameOrigin, request }) => sameOrigin && (isOwnFile(url) || (request.mode === 'navigate' && !isService(url))),
  new NetworkFirst({
    cacheName: PAGES,
    networkTimeoutSeconds: 10,
    plugins: [onlyComplete, onlyOwnPage, opensWithoutServer],
  }),
)
