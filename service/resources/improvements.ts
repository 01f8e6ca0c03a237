import { staffedGyms } from '../back-office'
import { done, takes, type Call, type Routes } from '../calls'
import { improvements, type Improvement } from '../demo/improvements'
import { improvementRecord } from '../improvements'
import { find, remove } from '../lists'
import { accountOf } from '../people'
import { newId, now } from '../time'

const PATH = 'api/v2/owner/improvements'

/** Staff change what their gym suggests, an operator what any gym does. */
function listOf(call: Call): Improvement[] {
  const { service, gym, params } = call
  const isOperator = accountOf(call).type === 'admin'
  const isMeant = ({ id }: Improvement) => id === Number(params.id)
  return improvements((isOperator && service.gyms.find((one) => improvements(one).some(isMeant))) || gym)
}

export default {
  [`GET ${PATH}`]: ({ service, gym }) => {
    const records = (list: Improvement[]) => list.map((one) => improvementRecord(one, service.people))
    return {
      my_improvements: records(improvements(gym)),
      public_improvements: records(
        staffedGyms(service)
          .flatMap(improvements)
          .filter((one) => one.public),
      ),
    }
  },

  [`POST ${PATH}`]: takes('name! text!', ({ gym, body: { name, text } }) => {
    improvements(gym).unshift({
      id: newId(),
      gym_id: gym.id,
      name,
      text,
      status: 'unhandled',
      public: 0,
      comments: [],
      created_at: now(),
    })
    return done('Created')
  }),

  [`PUT ${PATH}/:id/comments`]: takes('text!', (call) => {
    const { comments } = find(listOf(call), call.params.id!)
    comments.push({ id: newId(), text: call.body.text, user_id: call.person.id, created_at: now() })
    return done('Created')
  }),

  [`DELETE ${PATH}/:id`]: (call) => {
    remove(listOf(call), call.params.id!)
    return done('Deleted')
  },

  [`DELETE ${PATH}/:id/comments/:comment`]: (call) => {
    remove(find(listOf(call), call.params.id!).comments, call.params.comment!)
    return done('Deleted')
  },
} satisfies Routes
