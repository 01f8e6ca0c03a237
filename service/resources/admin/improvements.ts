import { done, refuse, takes, type Call, type Routes } from '../../calls'
import { staffedGyms } from '../../demo/back-office'
import { improvementRecord, improvements } from '../../demo/improvements'
import { newId, now } from '../../demo/time'
import { remove } from '../../lists'

const path = 'api/v2/admin/improvements'
const KEYS = 'name text status public'

function written({ name, text, status, public: isPublic }: Call['body']) {
  if (!name) refuse({ name: ['The title is required.'] })
  if (!text) refuse({ text: ['Describe what should change.'] })
  return { name, text, status, public: isPublic }
}

/** The list that a suggestion stands in, whatever gym made it. */
const listOf = ({ service, params }: Call) =>
  staffedGyms(service)
    .map(improvements)
    .find((list) => list.some(({ id }) => id === Number(params.id))) ??
  refuse({ id: ['This suggestion no longer exists.'] }, 404)

export default {
  [`GET ${path}`]: ({ service }) => ({
    improvements: staffedGyms(service)
      .flatMap((gym) =>
        improvements(gym).map((one) => ({ ...improvementRecord(one, service.people), gym: { name: gym.name } })),
      )
      .sort((a, b) => (a.created_at < b.created_at ? 1 : -1)),
  }),

  [`POST ${path}`]: takes(KEYS, ({ gym, body }) => {
    improvements(gym).unshift({ id: newId(), gym_id: gym.id, ...written(body), comments: [], created_at: now() })
    return done('Created')
  }),

  [`PUT ${path}/:id`]: takes(KEYS, (call) => {
    const suggestion = listOf(call).find(({ id }) => id === Number(call.params.id))!
    Object.assign(suggestion, written(call.body))
    return done()
  }),

  [`DELETE ${path}/:id`]: (call) => {
    remove(listOf(call), call.params.id!)
    return done('Deleted')
  },
} satisfies Routes
