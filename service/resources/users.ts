/*
 * Gives the signed-in person their own record and lets them switch accounts and change their
 * profile, password and picture; it also lists the staff of the current gym. Changes are written
 * straight into the `person` and `session` objects that the server found for the call, so the next
 * call sees them. The account in use belongs to the session and the other data to the person, who
 * may have several sessions.
 */
import { done, refuse, takes, type Call, type Routes } from '../calls'
import { ownGymRecord } from '../gyms'
import { accountOf, classOf, isStaffOf } from '../people'

const titles = { owner: 'Owner', manager: 'Manager', trainer: 'Trainer', admin: 'Operator' }

/** The signed-in person as the client gets it. */
function userRecord(call: Call) {
  const { service, person } = call
  const { id, name, email, username, image, phone_number, accounts } = person
  // The `!` checks nothing at run time: an unknown gym gives undefined, and reading its `name`
  // throws. That is why both uses below test for `admin` first.
  const gymOf = (gymId: number) => service.gyms.find((gym) => gym.id === gymId)!
  const account = accountOf(call)
  return {
    id,
    name,
    email,
    username,
    image,
    phone_number,
    profile_picture_public_path: null,
    signed_via: null,
    account: {
      id: account.id,
      type: account.type,
      connectable_id: id,
      connectable: { permissions: account.permissions },
      gym: account.type === 'admin' ? null : ownGymRecord(gymOf(account.gymId)),
    },
    accounts: accounts.map((one) => ({
      id: one.id,
      type: one.type,
      type_title: one.type === 'admin' ? titles.admin : `${titles[one.type]}, ${gymOf(one.gymId).name}`,
    })),
  }
}

export default {
  'GET api/v2/user': (call) => ({
    user: userRecord(call),
    impersonated: Boolean(call.session.impersonatorId),
  }),

  'GET api/v2/user/gym/staff': ({ service, gym }) => ({
    staff: service.people.flatMap(({ id, name, email, username, accounts }) => {
      // Somebody without a staff account in this gym adds an empty array, which `flatMap` drops.
      // With several such accounts the first one counts.
      const account = accounts.find(isStaffOf(gym))
      if (!account) return []
      return { id, name, email, username, account: { connectable_id: id, connectable_type: classOf(account) } }
    }),
  }),

  'POST api/v2/user/accounts/switch': takes('account_id', ({ session, person, body }) => {
    if (!person.accounts.some(({ id }) => id === body.account_id)) return refuse({ account_id: ['Not your account.'] })
    session.accountId = body.account_id
    return done()
  }),

  'PUT api/v2/user/profile': takes('name! email username', ({ service, person, body }) => {
    // The person themselves is left out, so saving an unchanged address works, and people without
    // an address don't clash with each other.
    const isTaken = service.people.some((other) => other !== person && other.email && other.email === body.email)
    if (isTaken) return refuse({ email: ['This e-mail address belongs to somebody else.'] })
    // Copies whatever keys the body has, so a key added to the list above becomes one that people
    // can change about themselves.
    Object.assign(person, body)
    return done()
  }),

  'PUT api/v2/user/password': takes('password old_password', ({ person, body }) => {
    if (body.old_password !== person.password) return refuse({ old_password: ['The current password is wrong.'] })
    person.password = body.password
    return done()
  }),

  'POST api/v1/app/user/:id/update/picture': takes('profile_picture', ({ person, body }) => {
    // The time in milliseconds gives `image` a new value with a new upload. The picture itself
    // goes to `picture`, which `userRecord` doesn't send.
    Object.assign(person, { image: String(Date.now()), picture: body.profile_picture })
    return done()
  }),
} satisfies Routes
