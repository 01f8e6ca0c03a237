/**
 * For `@touchstart.capture.passive` around a slider. Only its thumb follows a finger, since one beside it may be about to
 * scroll. A tap still counts, by its click.
 */
export function keepTrackStill(event: TouchEvent) {
  if (!(event.target as Element).closest('.v-slider-thumb')) event.stopPropagation()
}
