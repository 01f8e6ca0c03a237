import { done, refuse, takes, type Call, type Routes } from '../calls'
import { achievements } from '../demo/achievements'
import type { Gym } from '../gyms'
import { find, remove } from '../lists'
import { countSold } from '../sales'
import { perGym } from '../state'
import { membershipSales } from '../till'
import { newId, now } from '../time'

const REWARD = 'type achievement_id times text!'

const general = achievements.flat().map(({ id, name }) => ({ id, name, repeating: name.includes('_visits_') ? 1 : 0 }))
const special = [{ id: 1, name: 'birthday' }]

interface Reward {
  id: number
  type: 'general' | 'special'
  achievement_id: number
  times: number | null
  text: string
}

const rewards = perGym((): Reward[] => [
  { id: 1, type: 'general', achievement_id: 2, times: 0, text: 'A protein shake on the house' },
  { id: 2, type: 'general', achievement_id: 11, times: 3, text: 'One guest entry for a friend' },
  { id: 3, type: 'special', achievement_id: 1, times: 1, text: 'Free sauna on your birthday' },
])

const chargeSettings = perGym(
  (): {
    current: { id: number; templates: number[]; minimum_charges_per_year: number; description: string } | null
  } => ({
    current: { id: 1, minimum_charges_per_year: 10, description: 'The eleventh month is free', templates: [2, 3, 7] },
  }),
)

function settingsRecord(gym: Gym) {
  const { current } = chargeSettings(gym)
  return current && { ...current, templates: JSON.stringify(current.templates) }
}

function rewardsOf(gym: Gym, wanted: Reward['type']) {
  return rewards(gym)
    .filter(({ type }) => type === wanted)
    .map(({ achievement_id, ...reward }) =>
      wanted === 'general'
        ? { ...reward, achievement_id, achievement: general.find(({ id }) => id === achievement_id) }
        : {
            ...reward,
            special_achievement_id: achievement_id,
            special_achievement: special.find(({ id }) => id === achievement_id),
          },
    )
}

function fieldsFrom({ body }: Call): Omit<Reward, 'id'> {
  const achievement = (body.type === 'special' ? special : general).find(({ id }) => id === body.achievement_id)
  if (!achievement) refuse({ achievement_id: ['Choose what it is for.'] })
  return { ...body, times: Number(body.times) || 0 }
}

const removeReward = ({ gym, params }: Call) => {
  remove(rewards(gym), params.id!)
  return done('Deleted')
}

export default {
  'GET api/v2/owner/rewards': ({ gym }) => ({
    rewards: rewardsOf(gym, 'general'),
    special_rewards: rewardsOf(gym, 'special'),
    achievements: general,
    special_achievements: special,
    tickets_rewards_settings: settingsRecord(gym),
  }),
  'POST api/v2/owner/rewards': takes(REWARD, (call) => {
    rewards(call.gym).push({ id: newId(), ...fieldsFrom(call) })
    return done('Created')
  }),
  'PUT api/v2/owner/rewards/:id': takes(REWARD, (call) => {
    Object.assign(find(rewards(call.gym), call.params.id!), fieldsFrom(call))
    return done()
  }),
  'DELETE api/v2/owner/rewards/:id': removeReward,
  'DELETE api/v2/owner/special-rewards/:id': removeReward,

  'POST api/v2/owner/rewards/charged-tickets': takes(
    'minimum_charges_per_year description templates',
    ({ gym, body }) => {
      const minimum_charges_per_year = Number(body.minimum_charges_per_year)
      if (!(minimum_charges_per_year > 0)) refuse({ minimum_charges_per_year: ['At least one charge.'] })
      chargeSettings(gym).current = { id: newId(), ...body, minimum_charges_per_year }
      return done()
    },
  ),
  'DELETE api/v2/owner/rewards/charged-tickets': ({ gym }) => {
    chargeSettings(gym).current = null
    return done('Deleted')
  },

  /** Only the years in which a client has bought enough memberships. In the demo every tenth one did so last year. */
  'GET api/v2/manager/clients/:id/ticket-rewards': ({ gym, params }) => {
    const { templates = [], minimum_charges_per_year: minimum = 1 } = chargeSettings(gym).current ?? {}
    const charges = membershipSales(gym).filter(
      ({ client_id, base_ticket_id, sold_at }) =>
        client_id === Number(params.id) &&
        templates.includes(base_ticket_id!) &&
        sold_at.slice(0, 4) === now().slice(0, 4),
    )
    const years = [countSold(charges), Number(params.id) % 10 === 1 ? 12 : 0]
    const earned = years.flatMap((count, year) => (count >= Number(minimum) ? [{ count, year }] : []))
    return {
      ticket_reward_settings: settingsRecord(gym),
      client_ticket_reward_charges: earned.map(({ count }) => count),
      client_ticket_reward_year: earned.map(({ year }) => year),
    }
  },
} satisfies Routes
