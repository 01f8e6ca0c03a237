import { h, type FunctionalComponent } from 'vue'
import './tiles.css'

interface Props {
  number: number
  /** The state of the locker, and what a click does. */
  tip: string
  busy?: boolean
  disabled?: boolean
}

/** A locker. It is a plain button and not one of the kit, since a gym may have hundreds of them. */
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
