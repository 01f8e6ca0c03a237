import { bus } from './bus'

/**
 * Questions of the first screen whose answers are on their way while it is built. Whatever happens in the gym meanwhile
 * makes them worthless: then they are asked again.
 */
const underway = new Map<string, Promise<unknown>>()
const changes = ['notification:PipNotification', 'initItems'] as const

const PATIENCE = 5000

export function askAhead(name: string, ask: () => Promise<unknown>) {
  const answer = ask()
  answer.catch(() => {}) // who takes it tells the failure
  underway.set(name, answer)
  const forget = () => void underway.delete(name)
  for (const change of changes) bus.on(change, forget)
  setTimeout(() => {
    forget()
    for (const change of changes) bus.off(change, forget)
  }, PATIENCE)
}

/** The answer that is on its way, once; else it asks. */
export function takeAhead<Answer>(name: string, ask: () => Promise<Answer>) {
  const answer = underway.get(name) as Promise<Answer> | undefined
  underway.delete(name)
  return answer ?? ask()
}
