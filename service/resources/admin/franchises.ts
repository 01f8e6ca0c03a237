import { done, refuse, takes, type Call, type Routes } from '../../calls'
import { franchises, gymsOf } from '../../demo/back-office'
import { newId } from '../../demo/time'
import { find, remove } from '../../lists'

const path = 'api/v2/admin/franchises'

function nameOf({ body: { name } }: Call): string {
  return name || refuse({ name: ['The name is required.'] })
}

export default {
  [`GET ${path}`]: ({ service }) => ({ franchises: franchises(service) }),

  [`POST ${path}`]: takes('name', (call) => {
    franchises(call.service).push({ id: newId(), name: nameOf(call) })
    return done('Created')
  }),

  [`PUT ${path}/:id`]: takes('name', (call) => {
    find(franchises(call.service), call.params.id!).name = nameOf(call)
    return done()
  }),

  [`DELETE ${path}/:id`]: ({ service, params }) => {
    remove(franchises(service), params.id!)
    for (const gym of gymsOf(service)) if (gym.franchise_id === Number(params.id)) gym.franchise_id = null
    return done('Deleted')
  },
} satisfies Routes
