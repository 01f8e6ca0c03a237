import { drawIcon } from '@/shell/widgets/PlainIcon'
import type { SlotState } from './slots'

const icons = { past: 'mdi-clock-check-outline', taken: 'mdi-lock', chosen: 'mdi-check-circle', free: undefined }

/** An icon for the state of a slot, for people who can't tell the colours apart. */
export function drawState(state: SlotState) {
  const icon = icons[state]
  return icon && drawIcon(icon, 18)
}
