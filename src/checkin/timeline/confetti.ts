import { bus } from '@/platform/bus'

const COLORS = ['#e41a4c', '#ffd200', '#4caf50', '#1feaea']
const GRAVITY = 800
const DURATION = 2500
const STEPS = 20

/** The path of one piece of confetti, up and down again, as steps of an animation. */
function flight() {
  const angle = -Math.PI * (0.2 + 0.6 * Math.random())
  const speed = 250 + 350 * Math.random()
  const turn = 1440 * (Math.random() - 0.5)
  return Array.from({ length: STEPS + 1 }, (_, step) => {
    const time = (step / STEPS) * (DURATION / 1000)
    const x = Math.cos(angle) * speed * time
    const y = Math.sin(angle) * speed * time + (GRAVITY * time ** 2) / 2
    return { transform: `translate(${x}px, ${y}px) rotate(${turn * time}deg)`, opacity: step === STEPS ? 0 : 1 }
  })
}

/** Throws 15 to 20 pieces from an element, unless it is hidden or the person wants nothing to move. */
export function throwConfetti(from: HTMLElement) {
  // Safari before 17.4 lacks `checkVisibility`.
  if (!from.getClientRects().length || matchMedia('(prefers-reduced-motion: reduce)').matches) return
  const { x, y } = from.getBoundingClientRect()
  for (let count = 15 + Math.floor(6 * Math.random()); count > 0; count--) {
    const piece = document.createElement('i')
    piece.className = 'confetti-piece'
    piece.style.cssText = `left: ${x}px; top: ${y}px; background: ${COLORS[count % COLORS.length]}`
    document.body.append(piece)
    piece.animate(flight(), { duration: DURATION, fill: 'forwards' }).onfinish = () => piece.remove()
  }
}

/** One to three bursts, the first at once. */
export function runConfetti() {
  bus.emit('fireConfetti')
  for (let others = Math.floor(3 * Math.random()); others > 0; others--)
    setTimeout(() => bus.emit('fireConfetti'), 500 + Math.floor(1500 * Math.random()))
}
