import { h, type FunctionalComponent } from 'vue'
import PlainIcon from '@/shell/widgets/PlainIcon'
import PlainLink from './PlainLink'
import type { Entry } from './sections'

/** A link to one screen, with the slot at its end. A plain function, since the first screen has two dozen of them. */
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
