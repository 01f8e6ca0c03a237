import { checkEmail, checkOwner, done, forOwners, refuse, takes, type Call, type Routes } from '../calls'
import { trainers } from '../demo/bookables'
import { dotypos } from '../demo/dotypos'
import { classOf, createAccount, createPerson, isStaffOf, newPin, type Account, type Person } from '../people'
import { newId } from '../time'

const PATH = 'api/v2/owner/settings/staff-accounts'

function findAccount(call: Call): { person: Person; account: Account } {
  checkOwner(call)
  for (const person of call.service.people) {
    const account = person.accounts.filter(isStaffOf(call.gym)).find(({ id }) => id === Number(call.params.id))
    if (account) return { person, account }
  }
  return refuse({ id: ['This account no longer exists.'] }, 404)
}

function staffRecord({ service, gym }: Call, person: Person, account: Account) {
  const { id, name, email, username } = person
  const { type, pin, permissions, categories, dotypos_branch_id, created_at } = account
  return {
    id,
    name,
    email,
    username,
    created_at,
    ...service.sessions.devices(person),
    trainer: (type === 'trainer' && trainers(gym).find(({ connectable_id }) => connectable_id === id)) || null,
    account: {
      id: account.id,
      type,
      connectable_type: classOf(account),
      connectable: {
        pin,
        permissions,
        dotypos_branch_id,
        categories: gym.categories
          .filter((category) => categories.includes(category.id))
          .map((category) => ({ ...category, pivot: { category_id: category.id } })),
      },
    },
  }
}

/** Checks who a login is for; without an e-mail address the person gets a username. */
function check({ service, body: { email } }: Call, known?: Person) {
  if (email) checkEmail(email)
  if (email && service.people.some((person) => person !== known && person.email === email))
    refuse({ email: ['Somebody else signs in with this e-mail address.'] })
}

const roleOf = ({ body: { permissions, categories, dotypos_branch_id } }: Call) => ({
  permissions,
  categories,
  dotypos_branch_id,
})

export default {
  [`GET ${PATH}`]: forOwners((call) => ({
    staff_accounts: call.service.people.flatMap((person) =>
      person.accounts.filter(isStaffOf(call.gym)).map((account) => staffRecord(call, person, account)),
    ),
    dotypos_branches: dotypos(call.gym).connection?.branches ?? [],
  })),

  [`POST ${PATH}`]: takes('type name! email? permissions categories dotypos_branch_id?', (call) => {
    checkOwner(call)
    check(call)
    const { service, gym, body } = call
    const account = createAccount(newId(), { type: body.type, gymId: gym.id, ...roleOf(call) })
    const person = createPerson(newId(), body.name, body.email || null, [account])
    service.people.push(person)
    if (body.type === 'trainer')
      trainers(gym).push({
        id: newId(),
        user: { name: person.name, email: person.email },
        connectable_id: person.id,
        connectable_type: 'Kavoro\\GymEmployee',
        personal_calendar: false,
        deleted_at: null,
      })
    return done('Created')
  }),

  [`PUT ${PATH}/:id`]: takes('name! email? permissions categories dotypos_branch_id?', (call) => {
    const { person, account } = findAccount(call)
    check(call, person)
    Object.assign(person, { name: call.body.name, email: call.body.email || null })
    Object.assign(account, roleOf(call))
    return done()
  }),

  [`GET ${PATH}/:id/pin/reset`]: (call) => {
    findAccount(call).account.pin = newPin(newId())
    return done()
  },

  [`POST ${PATH}/:id/devices/sign-out`]: (call) => {
    call.service.sessions.signOutEverywhere(findAccount(call).person)
    return done()
  },

  [`DELETE ${PATH}/:id`]: (call) => {
    const { service } = call
    const { person, account } = findAccount(call)
    const owners = service.people.flatMap(({ accounts }) => accounts.filter(isStaffOf(call.gym)))
    if (account.type === 'owner' && owners.filter(({ type }) => type === 'owner').length === 1)
      refuse({ id: ['A gym needs an owner.'] })
    person.accounts.splice(person.accounts.indexOf(account), 1)
    if (!person.accounts.length) service.people.splice(service.people.indexOf(person), 1)
    return done('Deleted')
  },
} satisfies Routes
