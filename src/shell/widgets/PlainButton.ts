import { h, type FunctionalComponent } from 'vue'
import PlainLink from '@/shell/navigation/PlainLink'
import { drawIcon } from './PlainIcon'

interface Props {
  variant?: 'flat' | 'outlined' | 'text' | 'tonal'
  size?: 'default' | 'small'
  color?: string
  /** With an empty one, the slot holds the picture. */
  icon?: string
  to?: string
  href?: string
  disabled?: boolean
}

/**
 * Looks like the kit's button without its machinery, a fifth of its cost: for the frame and the heads of pages, which
 * every start builds. It knows no groups, no waiting and no defaults of its surroundings.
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
