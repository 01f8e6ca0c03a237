import { done, refuse, takes, type Call, type Routes } from '../calls'
import { cabins } from '../demo/cabins'
import { find, remove } from '../lists'
import { newId } from '../time'

/** A new cabin gets its minutes from the service. */
const MINUTES = { sauna: 60, solarium: 10 }

const routesOf = (kind: 'sauna' | 'solarium'): Routes => ({
  [`GET api/v2/manager/${kind}/list`]: ({ gym }: Call) => ({ modules: cabins(gym)[kind] }),
  [`GET api/v2/owner/${kind}`]: ({ gym }: Call) => ({ modules: cabins(gym)[kind] }),
  [`POST api/v2/owner/${kind}`]: takes('name!', (call) => {
    cabins(call.gym)[kind].push({ id: newId(), name: call.body.name, minutes: MINUTES[kind] })
    return done('Created')
  }),
  [`PUT api/v2/owner/${kind}/:id`]: takes('name! minutes', (call) => {
    const minutes = Number(call.body.minutes) || refuse({ minutes: ['The number of minutes is required.'] })
    Object.assign(find(cabins(call.gym)[kind], call.params.id!), { name: call.body.name, minutes })
    return done()
  }),
  [`DELETE api/v2/owner/${kind}/:id`]: ({ gym, params }: Call) => {
    remove(cabins(gym)[kind], params.id!)
    return done('Deleted')
  },
})

export default { ...routesOf('sauna'), ...routesOf('solarium') }
