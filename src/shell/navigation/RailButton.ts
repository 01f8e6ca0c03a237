import { h, type FunctionalComponent } from 'vue'
import { RouterLink } from 'vue-router'
import PlainIcon from '@/shell/widgets/PlainIcon'

interface Props {
  icon?: string
  text: string
  count?: number
  dot?: boolean
  to?: string
  disabled?: boolean
}

/** One icon of the rail: a link or a button, with a count, or a dot, in its corner. */
const RailButton: FunctionalComponent<Props> = ({ icon = '', text, count = 0, dot, to, disabled }, { slots }) => {
  const look = {
    class: 'row-action rail-button',
    'data-tip': text,
    'aria-label': count > 0 ? `${text}: ${count}` : text,
  }
  const mark = dot
    ? h('i', { class: 'rail-dot' })
    : count > 0
      ? h('span', { class: 'corner-count rail-count' }, count)
      : null
  const content = () => [slots.default?.() ?? h(PlainIcon, { icon }), mark]
  return to ? h(RouterLink, { to, ...look }, content) : h('button', { type: 'button', disabled, ...look }, content())
}
RailButton.props = ['icon', 'text', 'count', 'dot', 'to', 'disabled']

export default RailButton
