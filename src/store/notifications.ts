import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'

/** What the service tells the signed-in person; a push brings the same fields. */
export interface UserNotification {
  id: number | string
  title: string
  body: string
  /** The name of an icon, or a class of the former icon font. */
  class: string
  color: string | null
  /** With "pip=" it leads to a check-in. */
  link: string | null
  created_at: string
  isRead: boolean
}

export const useNotifications = defineStore('notifications', () => ({
  getNotifications: (): Answer<{ notifications: UserNotification[]; pagination: { total: number } }> =>
    completed(http.get('api/v2/notifications'), { notifications: [{ class: 'mdi-bell' }] }),

  readNotification: ([id]: [id: UserNotification['id']]): Answer<Messages> =>
    http.post(path`api/v2/notifications/${id}/read`, undefined, { harmless: true }),

  readNotifications: (): Answer<Messages> => http.post('api/v2/notifications/read', undefined, { harmless: true }),

  deleteNotification: ([id]: [id: UserNotification['id']]): Answer<Messages> =>
    http.delete(path`api/v2/notifications/${id}`),
}))
