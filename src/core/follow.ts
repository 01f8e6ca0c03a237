import { watch } from 'vue'
import { bus, type SocketNotification } from '@/platform/bus'
import { isRefusal } from '@/platform/http'
import { useRoot } from '@/store'
import { useSession } from './session'

/** The pause between two questions while no pushes come, in milliseconds. */
const PAUSE = 3_000

export interface Awaited {
  /**
   * Whether a push tells what is waited for. If only `ask` finds out who or what that is, the earlier pushes are judged
   * again after it. Undefined: this push may be the one, so that none is overdue. Without it, whoever hears the push
   * stops the waiting.
   */
  isMeant?: (push: SocketNotification, kind: string) => boolean | undefined
  /** Asks the service for what the push, or several, would have said. Undefined: nothing is known yet. */
  ask: () => Promise<SocketNotification | SocketNotification[] | undefined>
  /** After how many milliseconds a push is lost although the channel seems to work. Without it, that never counts. */
  overdue?: number
  /** After how many milliseconds nobody waits any longer; `giveUp` then tells people what isn't known. */
  limit: number
  /** Runs once it is known, by a push or by asking. */
  onKnown?: () => void
  giveUp?: (wasAsked: boolean) => void
}

/** For what a screen knows by pushes: asks the service while none come. Else it asks nothing, and gives nothing. */
export const askUnpushed = async <Answer>(ask: () => Promise<Answer>) =>
  useRoot().hearsPushes ? undefined : await ask()

/**
 * Follows what somebody at this desk has started until its end is known: by the service's push, else by asking for it.
 * The service is asked when the push is overdue, after each gap in the channel, and again and again as long as there is
 * no channel. What it answers goes the way of the push, so that every screen hears of it. Nothing is asked when the
 * push comes in time.
 *
 * `request` is what starts it. The push can come before its answer, so call this right after sending it. Gives a
 * function that stops waiting.
 */
export function follow(
  { isMeant, ask, overdue, limit, onKnown, giveUp }: Awaited,
  request: Promise<unknown> = Promise.resolve(),
) {
  const root = useRoot()
  const session = useSession()
  /** What one person has started in a gym is nobody else's business. */
  const whose = () => `${root.myGym?.id} ${session.user && session.user.id}`
  const starter = whose()
  let isAnswered = false
  let isOver = false
  let hasGap = !root.hearsPushes
  let question = 0
  const heard: [push: SocketNotification, kind: string][] = []
  const isTold = () => heard.some((push) => isMeant?.(...push))
  const mayBeTold = () => heard.some((push) => isMeant?.(...push) === undefined)
  let next: ReturnType<typeof setTimeout> | undefined
  let end: ReturnType<typeof setTimeout> | undefined

  /** The newest question, until it is answered. */
  let looking: Promise<unknown> | undefined
  const look = () => void (looking = lookUp())

  async function lookUp() {
    clearTimeout(next)
    if (whose() !== starter) return stop()
    const mine = ++question
    // Null: the question itself has failed.
    const lost = await ask().catch((error) => (isRefusal(error) ? undefined : null))
    if (isOver || mine !== question) return // the push has come meanwhile, or a newer question was asked
    if (whose() !== starter) return stop()
    if (isTold()) return finish()
    if (lost) {
      finish()
      return [lost].flat().forEach((push) => bus.emit('lostPush', push))
    }
    clearTimeout(next)
    if (lost === null || !root.hearsPushes) next = setTimeout(look, PAUSE)
  }

  const hear = (event: unknown, push: unknown) => {
    const [group, kind] = String(event).split(':')
    if (group !== 'notification') return
    heard.push([push as SocketNotification, kind!])
    if (isTold()) finish()
  }
  bus.on('*', hear)
  const unwatch = watch(
    () => root.hearsPushes,
    (hearsPushes) => {
      hasGap = true
      if (!isAnswered) return
      clearTimeout(next)
      if (hearsPushes) look()
      else next = setTimeout(look, PAUSE) // most gaps are shorter
    },
    { flush: 'sync' },
  )

  function stop() {
    isOver = true
    clearTimeout(next)
    clearTimeout(end)
    bus.off('*', hear)
    unwatch()
  }

  function finish() {
    stop()
    onKnown?.()
  }

  request.then(() => {
    if (isOver) return
    isAnswered = true
    end = setTimeout(async () => {
      await looking // after the device has slept, the question and the limit are due at once
      if (isOver) return
      stop()
      if (whose() === starter) giveUp?.(question > 0)
    }, limit)
    if (hasGap) look()
    else if (overdue) next = setTimeout(() => mayBeTold() || look(), overdue)
  }, stop)
  return stop
}
