import { h, type FunctionalComponent } from 'vue'
import { t } from '@/platform/texts'
import './paid-dot.css'

/** Green for paid, red for unpaid; it says so when it is pointed at. */
const PaidDot: FunctionalComponent<{ paid: boolean }> = ({ paid }) => {
  const text = t(paid ? 'paid' : 'unpaid')
  return h('span', {
    class: ['paid-dot', paid ? 'bg-green' : 'bg-red'],
    role: 'img',
    'aria-label': text,
    'data-tip': text,
  })
}
PaidDot.props = { paid: Boolean }

export default PaidDot
