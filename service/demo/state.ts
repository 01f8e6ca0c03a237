import type { Gym } from './gyms'

/**
 * State that a resource keeps for each gym, made when it is first needed:
 * `const suppliers = perGym(() => [{ id: 1, name: 'Fit Drinks' }])`, then `suppliers(gym)`.
 */
export function perGym<State>(create: (gym: Gym) => State): (gym: Gym) => State {
  const states = new WeakMap<Gym, State>()
  return (gym) => {
    if (!states.has(gym)) states.set(gym, create(gym))
    return states.get(gym)!
  }
}
