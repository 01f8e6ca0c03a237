import { h, type FunctionalComponent } from 'vue'
import './tiles.css'

interface Props {
  number: number
  /** What it is now, and what a click does. */
  tip: string
  busy?: boolean
  disabled?: boolean
}

/** One locker: plain, since a gym has them by the hundred. */
const LockerTile: FunctionalComponent<Props> = ({ number, tip, busy, disabled }) =>
  h(
    'button',
    {
      type: 'button',
      class: 'locker-tile',
      'data-tip': tip,
      'aria-label': `${number}: ${tip}`,
      'aria-busy': busy || undefined,
      disabled,
    },
    number,
  )
LockerTile.props = { number: Number, tip: String, busy: Boolean, disabled: Boolean }

export default LockerTile
