/**
 * A picture that can't be fetched shows the one that it names as `data-stand-in`, or nothing, but never the browser's
 * sign for a missing picture.
 */
export function hideMissingPictures() {
  const follow = ({ target, type }: Event) => {
    if (!(target instanceof HTMLImageElement)) return
    const { standIn } = target.dataset
    const isMissing = type === 'error'
    if (isMissing && standIn && target.getAttribute('src') !== standIn) target.src = standIn
    else target.style.visibility = isMissing ? 'hidden' : ''
  }
  for (const type of ['error', 'load']) document.addEventListener(type, follow, true) // they don't bubble
}
