import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

export type ImprovementStatus = 'unhandled' | 'in_progress' | 'long_term_idle' | 'forbidden' | 'finished'

/** Who wrote a comment, with the comment. */
export interface ImprovementComment {
  name: string
  /** The version of the picture. */
  image: string | null
  profile_picture_public_path: string | null
  pivot: { id: number; text: string; user_id: number; created_at: string }
}

/** What a gym suggests to the service's operators. */
export interface Improvement {
  id: number
  name: string
  text: string
  status: ImprovementStatus
  /** Every gym sees it. */
  public: boolean | number
  gym_id: number
  /** In the operators' list. */
  gym?: { name: string } | null
  comments: ImprovementComment[]
  created_at: string
}

export const useImprovements = defineStore('improvements', () => ({
  getImprovements: (): Answer<{ my_improvements: Improvement[]; public_improvements: Improvement[] }> =>
    http.get('api/v2/owner/improvements'),

  storeImprovement: ([name, text]: [name: string, text: string]): Answer<Messages> =>
    http.post('api/v2/owner/improvements', { name, text }),

  storeComment: ([improvementId, text]: [improvementId: number, text: string]): Answer<Messages> =>
    http.put(path`api/v2/owner/improvements/${improvementId}/comments`, { text }, { acts: true }),

  deleteImprovement: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/improvements/${id}`),

  /** The comment's id is its `pivot.id`. */
  deleteComment: ([improvementId, commentId]: [improvementId: number, commentId: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/improvements/${improvementId}/comments/${commentId}`),
}))
