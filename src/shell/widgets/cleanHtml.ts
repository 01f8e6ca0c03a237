import createPurifier from 'dompurify'
import { bridge } from '@/core/bridge'
import { serviceUrl, sessionUrl } from '@/core/config'

const purifier = createPurifier(window)
const ownHosts = [location.href, serviceUrl, sessionUrl].map((address) => new URL(address).host)

/** Some addresses of the service act as soon as they are asked, and open a door: no text may ask them by a picture. */
export const asksService = (address: string) =>
  !URL.canParse(address, location.href) || ownHosts.includes(new URL(address, location.href).host)

/**
 * The address of a picture may lead on to one of those, which must not know then who is signed in. The worker asks for such
 * a picture without cookies: it knows them by the referrer that they hide. Before it is there, only hosts that let every
 * site read their pictures show them. The phone shell has neither a worker nor cookies that sign in.
 */
export function hideCookies(picture: Element) {
  picture.setAttribute('referrerpolicy', 'no-referrer')
  picture.toggleAttribute('crossorigin', !navigator.serviceWorker?.controller && !bridge.isNativePlatform)
}

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.tagName === 'A') {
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

/** Text within a line, of whose looks only emphasis and breaks stay, also those between paragraphs. */
export const cleanLine = (html: string) =>
  purifier.sanitize(html.replace(/<\/(p|div|li|h\d|blockquote)>\s*(?=.)/gis, '<br>'), {
    ALLOWED_TAGS: ['b', 'strong', 'i', 'em', 'br'],
    ALLOWED_ATTR: [],
  })
