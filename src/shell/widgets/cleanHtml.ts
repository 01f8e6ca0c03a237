import createPurifier from 'dompurify'
import { bridge } from '@/platform/bridge'
import { serviceUrl, sessionUrl } from '@/platform/config'

const purifier = createPurifier(window)
/** Without the usual ports: browsers turn http://host:443 into https://host by themselves. */
const hostOf = (address: string) => new URL(address, location.href).host.replace(/:(80|443)$/, '')
const ownHosts = [location.href, serviceUrl, sessionUrl].map(hostOf)

/**
 * Some addresses of the service do something as soon as they are fetched, such as open a door. So no picture in a text may
 * have an address of the service, and no link, except to a page of the client.
 */
export const asksService = (address: string) =>
  !URL.canParse(address, location.href) || ownHosts.includes(hostOf(address))

/**
 * The client's pages that only show something. Others sign out, lock the device as a kiosk or print. Web servers read
 * "//api" and "/gym/..%2fapi" as "/api", so nothing but plain names may follow.
 */
const pages = /^\/((gym|gym-orders|administration|getting-started|improvements|news|profile|social)(\/[\w-]+)*\/?)?$/
export function mayActByLink(address: string) {
  if (!asksService(address)) return false
  if (!URL.canParse(address, location.href) || hostOf(address) !== hostOf(location.href)) return true
  return !pages.test(new URL(address, location.href).pathname)
}

/**
 * Another site's address may redirect to such an address of the service, which would then act for the person who is
 * signed in. So these pictures are fetched without cookies. The service worker does that: it recognises them by their
 * missing referrer. Until it runs, `crossorigin` does, though then only hosts that allow it can show their pictures.
 * The phone shell has no worker, and needs none, since no cookie signs in there.
 */
export function hideCookies(picture: Element) {
  picture.setAttribute('referrerpolicy', 'no-referrer')
  picture.toggleAttribute('crossorigin', !navigator.serviceWorker?.controller && !bridge.isNativePlatform)
}

purifier.addHook('afterSanitizeAttributes', (element) => {
  const link = element.getAttribute('href')
  if (link !== null) {
    if (mayActByLink(link)) element.removeAttribute('href')
    element.setAttribute('target', '_blank') // a link leaves the client open
    element.setAttribute('rel', 'noopener noreferrer')
  }
  if (element.tagName === 'IMG') {
    if (asksService(element.getAttribute('src') ?? '')) element.removeAttribute('src')
    hideCookies(element)
  }
  // Colours and sizes may stay, pictures that a style fetches may not.
  if (/url|image|\\/i.test(element.getAttribute('style') ?? '')) element.removeAttribute('style')
})

/** HTML from outside without what could run, send or restyle the page. */
export const cleanHtml = (html: string) =>
  purifier.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'audio', 'video', 'source'],
    FORBID_ATTR: ['srcset', 'background', 'poster'],
  })

/** For a text within a line of the page: keeps only emphasis and line breaks. Paragraphs become line breaks, too. */
export const cleanLine = (html: string) =>
  purifier.sanitize(html.replace(/<\/(p|div|li|h\d|blockquote)>\s*(?=.)/gis, '<br>'), {
    ALLOWED_TAGS: ['b', 'strong', 'i', 'em', 'br'],
    ALLOWED_ATTR: [],
  })
