import { done, refuse, takes, type Routes } from '../../calls'
import { apiKeys } from '../../demo/back-office'
import { remove } from '../../lists'
import { newKey } from '../../lock-points'
import { newId } from '../../time'

const PATH = 'api/v2/admin/api-keys'

export default {
  [`GET ${PATH}`]: ({ service }) => ({ api_keys: apiKeys(service) }),

  [`POST ${PATH}`]: takes('type', ({ service, body: { type } }) => {
    if (type !== 'lockpoint-server') refuse({ type: ['There are no such keys.'] })
    const id = newId()
    apiKeys(service).unshift({ id, name: type, last_used_at: null, permissions: type })
    return { plain_text_token: newKey(id) }
  }),

  [`DELETE ${PATH}/:id`]: ({ service, params }) => {
    remove(apiKeys(service), params.id!)
    return done('Deleted')
  },
} satisfies Routes
