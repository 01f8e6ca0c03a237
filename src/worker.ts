/// <reference lib="webworker" />
import { CacheableResponsePlugin } from 'workbox-cacheable-response'
import { cleanupOutdatedCaches, matchPrecache, precacheAndRoute } from 'workbox-precaching'
import { RangeRequestsPlugin } from 'workbox-range-requests'
import { registerRoute, setCatchHandler } from 'workbox-routing'
import { CacheFirst, NetworkFirst } from 'workbox-strategies'

declare const self: ServiceWorkerGlobalScope

/** The service's own: an answer from a cache would let a dead service look alive, or show one person's data to the next. */
const isService = ({ pathname }: URL) => /^\/(api|sanctum|broadcasting)\//.test(pathname)
const onlyComplete = new CacheableResponsePlugin({ statuses: [200] })
/** A page is the same shell whatever its query, which may hold the secret of an e-mailed link. */
const withoutQuery = {
  cacheKeyWillBeUsed: async ({ request }: { request: Request }) =>
    request.mode === 'navigate' ? request.url.split('?')[0]! : request,
}

self.skipWaiting()
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()))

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
  new CacheFirst({ cacheName: 'assets', plugins: [onlyComplete] }),
)
registerRoute(
  ({ url, sameOrigin }) => sameOrigin && !isService(url),
  new NetworkFirst({ cacheName: 'pages', plugins: [onlyComplete, withoutQuery] }),
)

// A page that was never loaded by its address opens all the same: every address has the same shell.
setCatchHandler(async ({ request }) =>
  request.mode === 'navigate' ? ((await matchPrecache('/index.html')) ?? Response.error()) : Response.error(),
)
