import { h, inject, type FunctionalComponent } from 'vue'
import { routerKey } from 'vue-router'

/** A link to a page. The router's own component runs at every navigation, which is slow for the dozens in the frame. */
const PlainLink: FunctionalComponent<{ to: string }> = ({ to }, { slots }) => {
  const { options, push } = inject(routerKey)!
  const follow = (event: MouseEvent) => {
    const { metaKey, ctrlKey, shiftKey, altKey, button, defaultPrevented } = event
    if (metaKey || ctrlKey || shiftKey || altKey || button || defaultPrevented) return // the browser opens a new tab
    event.preventDefault()
    push(to).catch(() => {}) // the router reports a failure
  }
  return h('a', { href: options.history.createHref(to), onClick: follow }, slots.default?.())
}
PlainLink.props = ['to']

export default PlainLink
