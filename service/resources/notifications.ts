import { done, type Routes } from '../calls'
import { notificationsOf } from '../demo/notifications'
import { find, remove } from '../lists'

export default {
  'GET api/v2/notifications': (call) => {
    const unread = notificationsOf(call).filter(({ isRead }) => !isRead)
    return { notifications: unread, pagination: { total: unread.length } }
  },
  'POST api/v2/notifications/read': (call) => {
    for (const one of notificationsOf(call)) one.isRead = true
    return done('All are resolved')
  },
  'POST api/v2/notifications/:id/read': (call) => {
    find(notificationsOf(call), call.params.id!).isRead = true
    return done('Resolved')
  },
  'DELETE api/v2/notifications/:id': (call) => {
    remove(notificationsOf(call), call.params.id!)
    return done('Deleted')
  },
} satisfies Routes
