import { gymsOf } from '../../back-office'
import { done, takes, type Routes } from '../../calls'
import { franchises } from '../../demo/back-office'
import { find, remove } from '../../lists'
import { newId } from '../../time'

const PATH = 'api/v2/admin/franchises'

export default {
  [`GET ${PATH}`]: ({ service }) => ({ franchises: franchises(service) }),

  [`POST ${PATH}`]: takes('name!', ({ service, body }) => {
    franchises(service).push({ id: newId(), name: body.name })
    return done('Created')
  }),

  [`PUT ${PATH}/:id`]: takes('name!', ({ service, params, body }) => {
    find(franchises(service), params.id!).name = body.name
    return done()
  }),

  [`DELETE ${PATH}/:id`]: ({ service, params }) => {
    remove(franchises(service), params.id!)
    for (const gym of gymsOf(service)) if (gym.franchise_id === Number(params.id)) gym.franchise_id = null
    return done('Deleted')
  },
} satisfies Routes
