/**
 * In place of the browser's torn picture: one that can't be fetched shows what it names as `data-stand-in`, or only leaves
 * its place empty.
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
