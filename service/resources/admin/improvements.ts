import { staffedGyms } from '../../back-office'
import { done, refuse, takes, type Call, type Routes } from '../../calls'
import { improvements } from '../../demo/improvements'
import { improvementRecord } from '../../improvements'
import { find, newestFirst, remove } from '../../lists'
import { newId, now } from '../../time'

const PATH = 'api/v2/admin/improvements'
const KEYS = 'name! text! status public'

/** The list that a suggestion stands in, whatever gym made it. */
const listOf = ({ service, params }: Call) =>
  staffedGyms(service)
    .map(improvements)
    .find((list) => list.some(({ id }) => id === Number(params.id))) ??
  refuse({ id: ['This suggestion no longer exists.'] }, 404)

export default {
  [`GET ${PATH}`]: ({ service }) => ({
    improvements: staffedGyms(service)
      .flatMap((gym) =>
        improvements(gym).map((one) => ({ ...improvementRecord(one, service.people), gym: { name: gym.name } })),
      )
      .sort(newestFirst),
  }),

  [`POST ${PATH}`]: takes(KEYS, ({ gym, body }) => {
    improvements(gym).unshift({ id: newId(), gym_id: gym.id, ...body, comments: [], created_at: now() })
    return done('Created')
  }),

  [`PUT ${PATH}/:id`]: takes(KEYS, (call) => {
    Object.assign(find(listOf(call), call.params.id!), call.body)
    return done()
  }),

  [`DELETE ${PATH}/:id`]: (call) => {
    remove(listOf(call), call.params.id!)
    return done('Deleted')
  },
} satisfies Routes
