import { done, refuse, takes, type Call, type Routes } from '../calls'
import { calendars, trainers } from '../demo/bookables'
import { find } from '../lists'
import { newId, now } from '../time'

/** The fields of a trainer. One who has a staff account takes name and e-mail address from there. */
function fieldsFrom({ service, body }: Call) {
  const { name, email, personal_calendar, connectable_id } = body
  const staff = connectable_id ? find(service.people, connectable_id) : undefined
  if (!staff && !name) refuse({ name: ['This field is required.'] })
  return {
    user: { name: staff?.name ?? name, email: staff?.email ?? email },
    connectable_id,
    connectable_type: staff ? 'Kavoro\\GymEmployee' : null,
    personal_calendar,
  }
}
const KEYS = 'name email personal_calendar connectable_id'

export default {
  'GET api/v2/manager/trainers': ({ gym, query }) => ({
    trainers: trainers(gym).filter(({ deleted_at }) => !deleted_at || query.get('with_hidden')),
    event_calendars: calendars(gym),
  }),
  'POST api/v2/owner/trainers': takes(KEYS, (call) => {
    trainers(call.gym).push({ id: newId(), ...fieldsFrom(call), deleted_at: null })
    return done('Created')
  }),
  'PUT api/v2/owner/trainers/:id': takes(KEYS, (call) => {
    Object.assign(find(trainers(call.gym), call.params.id!), fieldsFrom(call))
    return done()
  }),
  /** The trainer is only hidden, so that former classes still show the name. */
  'DELETE api/v2/owner/trainers/:id': ({ gym, params }) => {
    find(trainers(gym), params.id!).deleted_at = now()
    return done('Deleted')
  },
} satisfies Routes
