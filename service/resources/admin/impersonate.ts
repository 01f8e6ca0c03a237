import { refuse, takes, type Routes } from '../../calls'

export default {
  'POST api/v2/admin/impersonate/start': takes('type id as', ({ service, session, person, body }) => {
    if (body.type !== 'gym' || body.as !== 'owner') refuse({ as: ['An operator works as the owner of a gym.'] })
    for (const owner of service.people) {
      const account = owner.accounts.find(({ gymId, type }) => gymId === body.id && type === 'owner')
      if (!account) continue
      Object.assign(session, { personId: owner.id, accountId: account.id, impersonatorId: person.id })
      return {}
    }
    return refuse({ id: ['This gym has no owner yet.'] })
  }),
} satisfies Routes
