import { drawIcon } from '@/shell/widgets/PlainIcon'
import type { SlotState } from './slots'

const icons = { past: 'mdi-clock-check-outline', taken: 'mdi-lock', chosen: 'mdi-check-circle', free: undefined }

/** Tells slots apart without their colours. */
export function drawState(state: SlotState) {
  const icon = icons[state]
  return icon && drawIcon(icon, 18)
}
