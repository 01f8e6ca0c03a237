import { done, refuse, takes, type Routes } from '../calls'
import { reservables } from '../demo/bookables'
import { lockPoints } from '../demo/lock-points'
import { multisport } from '../demo/multisport'
import { events } from '../demo/timetable'
import { find, named, remove } from '../lists'
import { accessLogs, logAccess, newKey } from '../lock-points'
import { newId } from '../time'

const POINT = 'api/v2/owner/lock-points/:id'
const MODIFIER = 'name action time_from time_to weekdays'

const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3))

/** The client sends times as "HH:mm" and gets them in minutes. A rule for QR codes keeps its access token for good. */
function modifier({ time_from, time_to, ...body }: Record<string, string>, uuid: string | null = null) {
  if (![time_from, time_to].every((time) => /^([01]\d|2[0-3]):[0-5]\d$/.test(time!)) || time_from! > time_to!)
    refuse({ time_from: ['The times are not valid.'] })
  return {
    ...body,
    time_from: minutesOf(time_from!),
    time_to: minutesOf(time_to!),
    uuid: body.action === 'qr_access_only' ? (uuid ?? crypto.randomUUID()) : null,
  }
}

export default {
  'GET api/v2/owner/lock-points': ({ gym }) => ({
    lock_points: lockPoints(gym),
    available_tickets: gym.templates.map(named),
    available_events: events(gym)
      .filter(({ date }) => !date)
      .map(named),
    available_reservables: reservables(gym).map(named),
    multisport_services: multisport(gym).connection ? multisport(gym).services : [],
  }),

  'GET api/v2/owner/lock-points-logs/:date': ({ gym, params, query }) => {
    const filter = query.get('filter')
    return { lock_point_logs: accessLogs(gym, params.date!).filter(({ type }) => !filter || type === filter) }
  },

  [`PUT ${POINT}/api-key`]: ({ gym, params }) => {
    const point = find(lockPoints(gym), params.id!)
    point.access_token = { last_used_at: null }
    return { plain_text_token: newKey(point.id) }
  },

  [`GET ${POINT}/cloud-unlock`]: ({ gym, person, params }) => {
    const { name } = find(lockPoints(gym), params.id!)
    logAccess(gym, {
      lock_point: { name },
      type: 'cloud',
      handling_type: 'Kavoro\\GymEmployee',
      handling_id: person.id,
      handling_name: person.name,
    })
    return done('Unlocked')
  },

  [`POST ${POINT}/permissions`]: takes(
    'name! inout permissions ticket_unlockables event_unlockables reservable_unlockables default_multisport_service relay_milliseconds',
    ({ gym, params, body }) => {
      Object.assign(find(lockPoints(gym), params.id!), body)
      return done()
    },
  ),

  [`POST ${POINT}/access-modifiers`]: takes(MODIFIER, ({ gym, params, body }) => {
    find(lockPoints(gym), params.id!).access_modifiers.push({ id: newId(), ...modifier(body) })
    return done('Created')
  }),
  [`PUT ${POINT}/access-modifiers/:rule`]: takes(MODIFIER, ({ gym, params, body }) => {
    const rule = find(find(lockPoints(gym), params.id!).access_modifiers, params.rule!)
    Object.assign(rule, modifier(body, rule.uuid))
    return done()
  }),
  [`DELETE ${POINT}/access-modifiers/:rule`]: ({ gym, params }) => {
    remove(find(lockPoints(gym), params.id!).access_modifiers, params.rule!)
    return done('Deleted')
  },
} satisfies Routes
