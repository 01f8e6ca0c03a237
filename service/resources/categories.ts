import { done, type Routes } from '../calls'
import { find, plainList, remove } from '../lists'
import { accountOf } from '../people'

const PATH = 'api/v2/owner/categories'

export default {
  ...plainList({
    path: PATH,
    key: 'categories',
    rows: ({ categories }) => categories,
    keys: 'name! hex_color priority',
  }),

  [`GET ${PATH}/:id`]: ({ gym, params }) => ({ category: find(gym.categories, params.id!) }),

  [`DELETE ${PATH}/:id`]: ({ gym, params }) => {
    remove(gym.categories, params.id!)
    for (const client of gym.clients)
      client.categories = client.categories.filter((category) => gym.categories.includes(category))
    return done('Deleted')
  },

  'GET api/v2/manager/categories/assignable': (call) => {
    const allowed = accountOf(call).categories
    return { categories: call.gym.categories.filter(({ id }) => !allowed.length || allowed.includes(id)) }
  },
} satisfies Routes
