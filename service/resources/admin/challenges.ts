import { isActive } from '../../back-office'
import { done, refuse, takes, type Call, type Routes } from '../../calls'
import { challenges, type Challenge } from '../../demo/back-office'
import { find, remove } from '../../lists'
import { day, newId, random } from '../../time'

const PATH = 'api/v2/admin/fitness-challenges'
const KEYS = 'name! type is_public ends_at'

const challengeOf = ({ service, params }: Call) => find(challenges(service), params.id!)

function fieldsFrom({ name, type, is_public, ends_at }: Call['body']) {
  if (!['muscle_memory', 'social_posts'].includes(type)) refuse({ type: ['There is no such challenge.'] })
  return { name, type, public: Boolean(is_public), ends_at: ends_at ?? '' }
}

function record(challenge: Challenge) {
  const { participants, ...fields } = challenge
  return { ...fields, clients_count: participants.length, is_active: isActive(challenge) }
}

export default {
  [`GET ${PATH}`]: ({ service }) => ({ challenges: challenges(service).map(record) }),

  [`GET ${PATH}/:id`]: (call) => {
    const challenge = challengeOf(call)
    const members = call.service.gyms.flatMap(({ clients }) => clients)
    const connectable_type = `Kavoro\\${challenge.type === 'muscle_memory' ? 'ClientYearSummary' : 'SocialPost'}`
    return {
      fitness_challenge: {
        ...record(challenge),
        clients: challenge.participants.map(({ client_id, created_at, reward_eligible }) => {
          const { name, email } = members.find(({ id }) => id === client_id)!.user
          return {
            client_id,
            created_at,
            client: { id: client_id, user: { name, email } },
            connectable_type,
            connectable: { reward_eligible },
          }
        }),
      },
    }
  },

  [`POST ${PATH}`]: takes(KEYS, ({ service, body }) => {
    challenges(service).unshift({ id: newId(), ...fieldsFrom(body), participants: [] })
    return done('Created')
  }),

  [`PUT ${PATH}/:id`]: takes(KEYS, (call) => {
    Object.assign(challengeOf(call), fieldsFrom(call.body))
    return done()
  }),

  [`DELETE ${PATH}/:id`]: ({ service, params }) => {
    remove(challenges(service), params.id!)
    return done('Deleted')
  },

  [`POST ${PATH}/:id/winners/determine`]: takes('client_id', (call) => {
    const participant = challengeOf(call).participants.find(({ client_id }) => client_id === call.body.client_id)
    if (!participant?.reward_eligible) return refuse({ client_id: ['This member can’t win the challenge.'] })
    participant.reward_eligible = 2
    return done()
  }),

  [`POST ${PATH}/:id/finish`]: takes('winners_count', (call) => {
    const challenge = challengeOf(call)
    if (!isActive(challenge)) refuse({ id: ['This challenge has ended already.'] })
    challenge.ends_at = day(-1)
    const drawn = challenge.participants
      .filter(({ reward_eligible }) => reward_eligible === 1)
      .sort((a, b) => random(a.client_id) - random(b.client_id))
    for (const winner of drawn.slice(0, Number(call.body.winners_count))) winner.reward_eligible = 2
    return done()
  }),
} satisfies Routes
