import { h, type FunctionalComponent } from 'vue'
import PlainLink from '@/shell/navigation/PlainLink'
import { drawIcon } from './PlainIcon'

interface Props {
  variant?: 'flat' | 'outlined' | 'text' | 'tonal'
  size?: 'default' | 'small'
  color?: string
  /** Give an empty one to draw the icon in the slot. */
  icon?: string
  to?: string
  href?: string
  disabled?: boolean
}

/**
 * Looks like the kit's button at a fifth of the cost, for the frame and the heads of pages, which are built at every
 * start. It can't show that it is busy, and takes no defaults from groups around it.
 */
const PlainButton: FunctionalComponent<Props> = (props, { slots }) => {
  const { variant = 'flat', size = 'default', color, icon, to, href, disabled } = props
  const look = [
    `v-btn v-btn--density-default v-btn--size-${size} v-btn--variant-${variant}`,
    icon !== undefined && 'v-btn--icon',
    disabled && 'v-btn--disabled',
    color && `${variant === 'flat' ? 'bg' : 'text'}-${color}`,
  ]
  const content = () => [
    h('span', { class: 'v-btn__overlay' }),
    variant === 'tonal' && h('span', { class: 'v-btn__underlay' }),
    h('span', { class: 'v-btn__content' }, slots.default?.() ?? (icon && [drawIcon(icon, size === 'small' ? 20 : 24)])),
  ]
  if (to !== undefined) return h(PlainLink, { to, class: look }, content)
  return h(
    href === undefined ? 'button' : 'a',
    { type: href === undefined ? 'button' : undefined, href, disabled, class: look },
    content(),
  )
}
PlainButton.props = ['variant', 'size', 'color', 'icon', 'to', 'href', 'disabled']

export default PlainButton
