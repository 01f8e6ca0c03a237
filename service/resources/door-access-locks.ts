import { checkOwner, done, Refusal, refuse, takes, type Call, type Routes } from '../calls'
import { doorLocks, lockPlatform } from '../demo/door-locks'
import { find, remove } from '../lists'
import { newId } from '../time'

const PATH = 'api/v2/owner/door-access-locks'
const USERS = 'api/v2/owner/door-access/users'
const LOCK = 'name! macid position auto_unlock_methods'
const PASSAGE = 'minutes_from minutes_to weekdays'

function checkLock({ body }: Call) {
  if (!/^([\dA-F]{2}:){5}[\dA-F]{2}\/\d+$/i.test(body.macid))
    throw new Refusal(422, { message: 'The lock platform knows no lock with this MAC ID.' })
}

function checkPassage({ body }: Call) {
  if (!(body.minutes_from <= body.minutes_to)) refuse({ minutes_from: ['The times are not valid.'] })
  if (!body.weekdays.length) refuse({ weekdays: ['Choose at least one day.'] })
}

function checkPassword({ body }: Call) {
  if (String(body.password).length < 6) refuse({ password: ['The password must have at least 6 characters.'] })
}

const lockOf = ({ gym, params }: Call) => find(doorLocks(gym), params.id!)

export default {
  [`GET ${PATH}`]: ({ gym }) => ({
    physical_locks: doorLocks(gym).map(({ id, name, macid, position, auto_unlock_methods, passage_modes }) => ({
      id,
      name,
      macid,
      position,
      auto_unlock_methods,
      passage_modes,
    })),
    door_access_user: lockPlatform(gym).user,
  }),
  [`POST ${PATH}`]: takes(LOCK, (call) => {
    checkLock(call)
    doorLocks(call.gym).push({ id: newId(), ...call.body, passage_modes: [], connection: 'online' })
    return done('Created')
  }),
  [`PUT ${PATH}/:id`]: takes(LOCK, (call) => {
    checkLock(call)
    Object.assign(lockOf(call), call.body)
    return done()
  }),
  [`DELETE ${PATH}/:id`]: ({ gym, params }) => {
    remove(doorLocks(gym), params.id!)
    return done('Deleted')
  },

  [`POST ${PATH}/:id/unlock`]: (call) => {
    if (!call.gym.settings.enable_manager_door_unlock) checkOwner(call)
    const { name, connection } = lockOf(call)
    if (connection === 'offline') refuse({ lock: ['The lock is not connected.'] })
    return connection === 'local' ? { success: false } : { success: true, ...done(`${name} is open`) }
  },

  [`POST ${PATH}/:id/passage-mode`]: takes(PASSAGE, (call) => {
    checkPassage(call)
    lockOf(call).passage_modes.push({ id: newId(), ...call.body })
    return done('Created')
  }),
  [`PUT ${PATH}/:id/passage-mode/:mode`]: takes(PASSAGE, (call) => {
    checkPassage(call)
    Object.assign(find(lockOf(call).passage_modes, call.params.mode!), call.body)
    return done()
  }),
  [`DELETE ${PATH}/:id/passage-mode/:mode`]: (call) => {
    remove(lockOf(call).passage_modes, call.params.mode!)
    return done('Deleted')
  },

  [`POST ${USERS}/register`]: takes('password', (call) => {
    checkPassword(call)
    const { gym } = call
    if (lockPlatform(gym).user) refuse({ password: ['The gym has an account already.'] })
    lockPlatform(gym).user = { id: gym.id, username: `kavoro_${gym.slug}` }
    return done('Created')
  }),
  [`POST ${USERS}/password-reset`]: takes('password', (call) => {
    checkPassword(call)
    return lockPlatform(call.gym).user ? done() : refuse({ password: ['The gym has no account yet.'] })
  }),
  [`GET ${USERS}/locks/synchronize`]: ({ gym }) => {
    if (!lockPlatform(gym).user) refuse({ locks: ['The gym has no account yet.'] })
    for (const lock of lockPlatform(gym).news.splice(0))
      doorLocks(gym).push({
        id: newId(),
        ...lock,
        position: doorLocks(gym).length + 1,
        auto_unlock_methods: [],
        passage_modes: [],
        connection: 'online',
      })
    return done('Synchronised')
  },
} satisfies Routes
