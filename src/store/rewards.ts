import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** A milestone: "<count>_visits_per_week" and the like, or a special one as "birthday". */
export interface RewardAchievement {
  id: number
  name: string
  /** It can be reached again and again. */
  repeating?: boolean | number
}

interface RewardText {
  id: number
  /** 0 is only once, 3 every third time. */
  times: number | null
  text: string
}

/** What a client earns by coming. */
export interface Reward extends RewardText {
  achievement_id: number
  achievement: RewardAchievement | null
}

export interface SpecialReward extends RewardText {
  special_achievement_id: number
  special_achievement: RewardAchievement | null
}

/** What a client earns by charging memberships. */
export interface TicketsRewardSettings {
  id: number
  minimum_charges_per_year: number
  description: string
  /** A list of template ids, as JSON. */
  templates: string
}

type RewardValues = [type: 'general' | 'special', achievementId: number | '', times: number | '' | null, text: string]

const rewardBody = ([type, achievement_id, times, text]: RewardValues) => ({ type, achievement_id, times, text })

export const useRewards = defineStore('rewards', () => ({
  getRewards: (): Answer<{
    rewards: Reward[]
    special_rewards: SpecialReward[]
    achievements: RewardAchievement[]
    special_achievements: RewardAchievement[]
    tickets_rewards_settings?: TicketsRewardSettings | null
  }> => http.get('api/v2/owner/rewards'),

  /** How often the client has charged, and how many years ago each count was. */
  getClientTicketRewards: ([clientId]: [clientId: number]): Answer<{
    ticket_reward_settings: TicketsRewardSettings | null
    client_ticket_reward_charges: number[]
    client_ticket_reward_year: number[]
  }> => http.get(path`api/v2/manager/clients/${clientId}/ticket-rewards`),

  storeReward: (values: RewardValues): Answer<Messages> => http.post('api/v2/owner/rewards', rewardBody(values)),

  updateReward: ([id, ...values]: [id: number, ...RewardValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/rewards/${id}`, rewardBody(values)),

  ticketsRewardSettings: ([minimum_charges_per_year, description, templates]: [
    minimum: number | string,
    description: string,
    templateIds: number[],
  ]): Answer<Messages> =>
    http.post('api/v2/owner/rewards/charged-tickets', { minimum_charges_per_year, description, templates }),

  deleteReward: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/rewards/${id}`),

  deleteTicketsRewardSettings: (): Answer<Messages> => http.delete('api/v2/owner/rewards/charged-tickets'),

  deleteSpecialReward: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/special-rewards/${id}`),
}))
