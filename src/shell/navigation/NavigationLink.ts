import { h, type FunctionalComponent } from 'vue'
import PlainIcon from '@/shell/widgets/PlainIcon'
import PlainLink from './PlainLink'
import type { Entry } from './sections'

/** The way to one screen; `isCurrent` marks it, the slot adds to it. Light, since two dozen stand on the first screen. */
const NavigationLink: FunctionalComponent<{ entry: Entry; isCurrent: boolean }> = ({ entry, isCurrent }, { slots }) => {
  const { to, icon, text, disabled } = entry
  const state = {
    class: ['navigation-entry', { current: isCurrent, disabled }],
    'aria-current': isCurrent ? ('page' as const) : undefined,
    ...(disabled && { tabindex: -1, 'aria-disabled': true }),
  }
  return h(PlainLink, { to, ...state }, () => [h(PlainIcon, { icon }), h('span', text), slots.default?.()])
}
NavigationLink.props = ['entry', 'isCurrent']

export default NavigationLink
