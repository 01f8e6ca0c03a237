/// <reference lib="webworker" />
import { CacheableResponsePlugin } from 'workbox-cacheable-response'
import { cleanupOutdatedCaches, matchPrecache, precacheAndRoute } from 'workbox-precaching'
import { RangeRequestsPlugin } from 'workbox-range-requests'
import { registerRoute } from 'workbox-routing'
import { CacheFirst, NetworkFirst } from 'workbox-strategies'

declare const self: ServiceWorkerGlobalScope

const PAGES = 'pages'

/** The service's own: an answer from a cache would let a dead service look alive, or show one person's data to the next. */
const isService = ({ pathname }: URL) => /^\/(api|sanctum|broadcasting|impersonate)\//.test(pathname)
const onlyComplete = new CacheableResponsePlugin({ statuses: [200] })
/** What comes with the client beside its page and the built files. */
const isOwnFile = ({ pathname }: URL) =>
  /^\/((audio|icons|public-download)\/|(favicon|manifest|version)\.\w+$)/.test(pathname)

type Stored = { event: ExtendableEvent; request: Request; cachedResponse?: Response }
const isPage = (event: ExtendableEvent) => (event as FetchEvent).request.mode === 'navigate'
/**
 * Every address of the client has the same page, which is kept once: an address may hold the secret of an e-mailed link.
 * The service has pages at the same origin, too. What they showed must not stay when somebody has signed out.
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
/** A page opens whatever the server says, or when it says nothing: every address has the same shell. */
const always = {
  fetchDidSucceed: async ({ event, response }: { event: ExtendableEvent; response: Response }) => {
    if (isPage(event) && response.status >= 500) throw new Error(`Status ${response.status}`)
    return response
  },
  cachedResponseWillBeUsed: async ({ event, request, cachedResponse }: Stored) => {
    if (isPage(event)) return cachedResponse ?? matchPrecache('/index.html')
    return request.cache === 'no-store' ? undefined : cachedResponse // who asks for the newest wants none from before
  },
}

const isShell = ({ ok, headers }: Response) => ok && Boolean(headers.get('Content-Type')?.startsWith('text/html'))
/**
 * While a new build is uploaded, a web server may answer with the page shell in place of a script. Kept as the script, it
 * would leave the device without the client for good; the browser's own cache may have it, too.
 */
const neverTheShell = {
  cachedResponseWillBeUsed: async ({ cachedResponse }: Stored) =>
    cachedResponse && isShell(cachedResponse) ? undefined : cachedResponse,
  async fetchDidSucceed({ request, response }: { request: Request; response: Response }) {
    const file = isShell(response) ? await fetch(request, { cache: 'reload' }) : response
    if (isShell(file)) throw new TypeError(`No such file: ${request.url}`)
    return file
  },
}

self.skipWaiting()
self.addEventListener('activate', (event) => event.waitUntil(Promise.all([self.clients.claim(), forgetOthers()])))

// A picture in a text from outside. Its address may lead on to one of the service's that act for whoever is signed in.
self.addEventListener('fetch', (event) => {
  const { destination, referrerPolicy } = event.request
  if (destination === 'image' && referrerPolicy === 'no-referrer')
    event.respondWith(fetch(new Request(event.request, { credentials: 'omit', referrerPolicy })))
})

// What a closing page still sends. The worker must do it: left to the browser, it is lost with the page.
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
  new CacheFirst({ cacheName: 'assets', plugins: [onlyComplete, neverTheShell] }),
)
registerRoute(
  ({ url, sameOrigin, request }) => sameOrigin && (isOwnFile(url) || (request.mode === 'navigate' && !isService(url))),
  new NetworkFirst({
    cacheName: PAGES,
    networkTimeoutSeconds: 10,
    plugins: [onlyComplete, onlyOwnPage, always],
  }),
)
