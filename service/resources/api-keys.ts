import { done, refuse, takes, type Routes } from '../calls'
import { createLockPoint, lockPoints } from '../demo/lock-points'
import { remove } from '../lists'
import { newKey } from '../lock-points'

export default {
  /** A new key creates the lock point that uses it, and is deleted with it. */
  'POST api/v2/owner/api-keys': takes('name! type', ({ gym, body: { name, type } }) => {
    if (type !== 'lock-points') refuse({ type: ['A gym has keys of lock points only.'] })
    const point = createLockPoint(name)
    lockPoints(gym).push(point)
    return { plain_text_token: newKey(point.id) }
  }),

  'DELETE api/v2/owner/lock-points/:id': ({ gym, params }) => {
    remove(lockPoints(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
