import { bus } from '@/platform/bus'

/**
 * To start sooner, the first screen's data are requested while the screen is still being built. These are the answers
 * that no screen has taken yet. When something changes in the gym, they are out of date: they are dropped, and the
 * screen asks again.
 */
const underway = new Map<string, Promise<unknown>>()
const changes = ['notification:PipNotification', 'initItems'] as const

const PATIENCE = 5000

export function askAhead(name: string, ask: () => Promise<unknown>) {
  const answer = ask()
  answer.catch(() => {}) // whoever takes the answer handles its failure
  underway.set(name, answer)
  const forget = () => void underway.delete(name)
  for (const change of changes) bus.on(change, forget)
  setTimeout(() => {
    forget()
    for (const change of changes) bus.off(change, forget)
  }, PATIENCE)
}

/** Gives the answer that `askAhead` has requested, but only once. If there is none, it asks the service. */
export function takeAhead<Answer>(name: string, ask: () => Promise<Answer>) {
  const answer = underway.get(name) as Promise<Answer> | undefined
  underway.delete(name)
  return answer ?? ask()
}
