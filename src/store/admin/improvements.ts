/*
 * Lists, creates, changes and deletes improvements for the back office. Creating and updating
 * share one tuple of values and build their body with `improvementBody`, so both send the same
 * fields; an update merely has the id in front.
 */
import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'
import type { Improvement, ImprovementStatus } from '../improvements'

type ImprovementValues = [name: string, text: string, status: ImprovementStatus, isPublic: boolean | number]

/**
 * `isPublic` may be a boolean or a number and leaves as 1 or 0. It can't be called `public` here,
 * because that word is reserved in modules and can't name a variable.
 */
const improvementBody = ([name, text, status, isPublic]: ImprovementValues) => ({
  name,
  text,
  status,
  public: isPublic ? 1 : 0,
})

export const useAdminImprovements = defineStore('admin/improvements', () => ({
  getImprovements: (): Answer<{ improvements: Improvement[] }> => http.get('api/v2/admin/improvements'),

  storeImprovement: (values: ImprovementValues): Answer<Messages> =>
    http.post('api/v2/admin/improvements', improvementBody(values)),

  updateImprovement: ([id, ...values]: [id: number, ...ImprovementValues]): Answer<Messages> =>
    http.put(path`api/v2/admin/improvements/${id}`, improvementBody(values)),

  deleteImprovement: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/admin/improvements/${id}`),
}))
