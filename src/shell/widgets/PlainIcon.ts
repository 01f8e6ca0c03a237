import { h, type FunctionalComponent } from 'vue'
import drawings from 'virtual:used-icons'

/**
 * An icon without any component, for lists with hundreds of rows:
 * `<component :is="drawIcon('mdi-eye')" class="text-success" />`.
 */
export const drawIcon = (icon: string, size = 24, look?: string) =>
  h('svg', { class: ['plain-icon', look], width: size, height: size, viewBox: '0 0 24 24', 'aria-hidden': true }, [
    h('path', { d: drawings[icon] }),
  ])

/** An icon without the kit's machinery, for long lists. */
const PlainIcon: FunctionalComponent<{ icon: string; size?: number }> = ({ icon, size }) => drawIcon(icon, size)
PlainIcon.props = ['icon', 'size']

export default PlainIcon
