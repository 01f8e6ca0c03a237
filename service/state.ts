import type { Service } from './calls'
import type { Gym } from './gyms'

function keepFor<Owner extends object, State>(create: (owner: Owner) => State): (owner: Owner) => State {
  const states = new WeakMap<Owner, State>()
  return (owner) => {
    if (!states.has(owner)) states.set(owner, create(owner))
    return states.get(owner)!
  }
}

/**
 * State that a resource keeps for each gym, made when it is first needed:
 * `const suppliers = perGym(() => [{ id: 1, name: 'Otter Drinks' }])`, then `suppliers(gym)`.
 */
export const perGym = <State>(create: (gym: Gym) => State) => keepFor(create)

/** State that is kept once for the whole service, such as the operators' own lists. */
export const perService = <State>(create: (service: Service) => State) => keepFor(create)
