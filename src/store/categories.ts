/*
 * Reads and edits client categories over HTTP, and keeps the assignable ones in a list that
 * belongs to the open gym. Only getAssignableCategories writes that list; the other methods just
 * pass on the service's answer, so a change made through them does not refresh it.
 */
import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'
import { ofGym, useRoot } from './index'

/** A group of clients. */
export interface Category {
  id: number
  name: string
  hex_color: string
  /** 0 to 2. */
  priority: number
}

type CategoryValues = [name: string, hexColor: string, priority: number]

export const useCategories = defineStore('categories', () => {
  const root = useRoot()
  /** The categories that the signed-in account may give to clients. */
  const assignableCategories = ofGym<Category[]>([])

  return {
    assignableCategories,

    async getAssignableCategories(): Answer<{ categories: Category[] }> {
      // Remembered before the request, because the gym can change while the answer is under way.
      // If it went from 1 to 2, the caller still gets the response, but gym 2's list is left
      // alone.
      const gymId = root.myGym?.id
      const response = await http.get<{ categories: Category[] }>('api/v2/manager/categories/assignable')
      if (root.myGym?.id === gymId) assignableCategories.value = response.data.categories
      return response
    },

    getCategories: (): Answer<{ categories: Category[] }> =>
      completed(http.get('api/v2/owner/categories'), { categories: [{ priority: 0 }] }),

    getCategory: ([id]: [id: number]): Answer<{ category: Category }> => http.get(path`api/v2/owner/categories/${id}`),

    storeCategory: ([name, hex_color, priority]: CategoryValues): Answer<Messages> =>
      http.post('api/v2/owner/categories', { name, hex_color, priority }),

    updateCategory: ([id, name, hex_color, priority]: [id: number, ...CategoryValues]): Answer<Messages> =>
      http.put(path`api/v2/owner/categories/${id}`, { name, hex_color, priority }),

    deleteCategory: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/owner/categories/${id}`),
  }
})
