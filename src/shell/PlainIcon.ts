import { h, type FunctionalComponent } from 'vue'
import drawings from 'virtual:used-icons'

/** An icon without the kit's machinery, for rows that stand by the hundred. */
const PlainIcon: FunctionalComponent<{ icon: string; size?: number }> = ({ icon, size = 24 }) =>
  h('svg', { class: 'plain-icon', width: size, height: size, viewBox: '0 0 24 24', 'aria-hidden': true }, [
    h('path', { d: drawings[icon] }),
  ])
PlainIcon.props = ['icon', 'size']

export default PlainIcon
