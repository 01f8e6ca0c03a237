import type { Call } from '../calls'
import { perGym } from '../state'
import { minutesAgo } from '../time'

interface UserNotification {
  id: number
  title: string
  body: string
  class: string
  color: string | null
  link: string | null
  created_at: string
  isRead: boolean
}

const notifications = perGym(() => new Map<number, UserNotification[]>())

/** Each person has their own. */
export function notificationsOf({ gym, person }: Pick<Call, 'gym' | 'person'>): UserNotification[] {
  const known = notifications(gym).get(person.id)
  if (known) return known
  const client = gym.clients.find(({ beeps }) => beeps[0])
  if (!client) return [] // in a gym that nobody has visited yet
  const rows: [title: string, body: string, icon: string, color: string | null, minutes: number][] = [
    [client.user.name, 'Came without a valid membership', 'zmdi zmdi-close-circle', 'text-danger', 4],
    ['New client', 'Lenka Bieliková signed up in the app', 'mdi-account-plus', 'text-success', 38],
    ['Stock', 'Energy drink: only 4 pieces are left', 'mdi-package-variant', 'text-warning', 190],
    ['Evening yoga is full', 'Two people wait for a free place', 'zmdi zmdi-calendar', null, 60 * 26],
  ]
  const all = rows.map(([title, body, icon, color, minutes], index) => ({
    id: person.id * 100 + index,
    title,
    body,
    class: icon,
    color,
    created_at: minutesAgo(minutes),
    link: index ? null : `/gym/dashboard?pip=${client.beeps[0]!.id}`,
    isRead: false,
  }))
  notifications(gym).set(person.id, all)
  return all
}
