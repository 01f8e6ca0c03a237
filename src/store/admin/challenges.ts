import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

export type ChallengeType = 'muscle_memory' | 'social_posts'

/** A member who completed a challenge. */
export interface ChallengeParticipant {
  client_id: number
  created_at: string
  client: { user: { name: string; email: string | null } | null } | null
  /** A class path. */
  connectable_type: string | null
  /** 0 is not eligible, 2 a winner. */
  connectable: { reward_eligible: number } | null
}

/** A challenge for the members of all gyms. */
export interface FitnessChallenge {
  id: number
  name: string
  type: ChallengeType
  public: boolean | number
  /** A day, or empty. */
  ends_at: string | null
  clients_count: number
}

type ChallengeValues = [name: string, type: ChallengeType, isPublic: boolean | number, endsAt: string | null]

const challengeBody = ([name, type, is_public, ends_at]: ChallengeValues) => ({ name, type, is_public, ends_at })

export const useAdminChallenges = defineStore('admin/challenges', () => ({
  getChallenges: (): Answer<{ challenges: FitnessChallenge[] }> => http.get('api/v2/admin/fitness-challenges'),

  getChallenge: ([id]: [id: number | string]): Answer<{
    fitness_challenge: FitnessChallenge & { is_active: boolean | number; clients: ChallengeParticipant[] }
  }> => http.get(path`api/v2/admin/fitness-challenges/${id}`),

  storeChallenge: (values: ChallengeValues): Answer<Messages> =>
    http.post('api/v2/admin/fitness-challenges', challengeBody(values)),

  updateChallenge: ([id, ...values]: [id: number, ...ChallengeValues]): Answer<Messages> =>
    http.put(path`api/v2/admin/fitness-challenges/${id}`, challengeBody(values)),

  deleteChallenge: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/admin/fitness-challenges/${id}`),

  /** Makes a participant a winner. */
  setChallengeClientRewardEligible: ([id, client_id]: [id: number | string, clientId: number]): Answer<Messages> =>
    http.post(path`api/v2/admin/fitness-challenges/${id}/winners/determine`, { client_id }),

  /** Ends a challenge and lets the service draw so many winners. */
  finishChallenge: ([id, winners_count]: [id: number, winnersCount: number]): Answer<Messages> =>
    http.post(path`api/v2/admin/fitness-challenges/${id}/finish`, { winners_count }),
}))
