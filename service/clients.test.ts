import { beforeEach, expect, it } from 'vitest'
import tickets from './resources/client-tickets'
import clients from './resources/clients'
import type { Call, Route } from './calls'
import { createGyms } from './demo/gyms'
import { createPeople } from './demo/people'
import type { Gym } from './gyms'
import { charge, pause, setExpiration } from './memberships'
import { readSheet } from './sheets'
import { membershipSales } from './till'
import { day } from './time'

let gym: Gym
beforeEach(() => (gym = createGyms()[0]!))

const monthly = () => gym.templates.find(({ name }) => name === 'Monthly membership')!

it.each([
  ['is sold in cash', null, 35.1, 1, 0],
  ['is given without a sale', 'no_sale_evidence', 0, 0, 0],
  ['waits on the account to be paid', 'add_to_receipt', 0, 0, 1],
])('a charged membership %s', async (_, sale_evidence_type, cash, sales, lines) => {
  const client = gym.clients.find((one) => !one.tickets.length && one.beeps[0]?.inout !== 'in')!
  const { handle } = tickets['POST api/v2/manager/clients/:id/tickets/add'] as Route
  const before = { sales: membershipSales(gym).length, cash: gym.cashMovements[0]?.final_state ?? 0 }
  const body = { ticket: monthly().id, payment_method: 'cash', discount_percent: 10, price: null, sale_evidence_type }
  await handle({ gym, person: createPeople()[0], params: { id: String(client.id) }, body } as unknown as Call)

  expect(client.tickets).toMatchObject([{ name: 'Monthly membership', credit: 30, expires_at: day(29) }])
  expect(membershipSales(gym)).toHaveLength(before.sales + sales)
  expect((gym.cashMovements[0]?.final_state ?? 0) - before.cash).toBeCloseTo(cash)
  expect(gym.receipts.find(({ holder_id }) => holder_id === client.id)?.products ?? []).toHaveLength(lines)
})

it.each(['POST api/v2/manager/clients', 'PUT api/v2/manager/clients/:id'] as const)(
  '%s stores a field that the client has got since',
  async (call) => {
    const person = { name: 'Eva Malá', note: '', categories: [], shoe_size: 38 }
    const { handle } = clients[call] as Route
    await handle({ gym, params: { id: String(gym.clients[0]!.id) }, body: person } as unknown as Call)
    expect(gym.clients[0]).toMatchObject({ user: { name: 'Eva Malá' }, note: null, shoe_size: 38 })
  },
)

it('a paused membership keeps its days', () => {
  const ticket = charge(gym, gym.clients[0]!, monthly())
  pause(ticket, day(9))
  expect(ticket).toMatchObject({ credit: 30, activates_at: day(9), expires_at: day(39) })
  pause(ticket, null)
  expect(ticket).toMatchObject({ credit: 30, activates_at: null, expires_at: day(29) })
})

it.each([
  ['a running membership', null, 45],
  ['a paused one, whose pause doesn’t count twice', 9, 35],
])('the last day of %s is the one that staff chose', (_, pausedTo, credit) => {
  const ticket = charge(gym, gym.clients[0]!, monthly())
  pause(ticket, pausedTo === null ? null : day(pausedTo))
  setExpiration(ticket, 45)
  expect(ticket).toMatchObject({ credit, expires_at: day(44) })
})

it('a charge adds to what is left, unless the membership becomes another kind', () => {
  const client = gym.clients[0]!
  const ticket = charge(gym, client, monthly())
  expect(charge(gym, client, monthly(), { into: ticket }).credit).toBe(60)
  const entries = gym.templates.find(({ type }) => type === 'enters')!
  expect(charge(gym, client, entries, { into: ticket })).toMatchObject({ id: ticket.id, credit: entries.price })
})

it('reads the rows of a spreadsheet, empty cells included', async () => {
  const sheet =
    'UEsDBBQAAAAIADmmll2tsjZrNwAAAFIAAAAUAAAAeGwvc2hhcmVkU3RyaW5ncy54bWyzKS4usbMpzrSzKbHzS8xNtdEHcvVBfBAuAgl7HV6YpwARL4IKqSXmFlgruJYlwoXBWvRBhgEAUEsDBBQAAAAIADmmll1wM0lHVgAAAJsAAAAYAAAAeGwvd29ya3NoZWV0cy9zaGVldDEueG1ssynOSE0tcUksSbSzKcovVyiyVTJUsrNJBjEcDZUUSmyVioH8MjsDG/0yOxv9ZCAGqoMrNoIrNkJSbAhXDJZzAsoVgwzWhwq4GIGVWVpaWKAZq49wDwBQSwECFAMUAAAACAA5ppZdrbI2azcAAABSAAAAFAAAAAAAAAAAAAAAgAEAAAAAeGwvc2hhcmVkU3RyaW5ncy54bWxQSwECFAMUAAAACAA5ppZdcDNJR1YAAACbAAAAGAAAAAAAAAAAAAAAgAFpAAAAeGwvd29ya3NoZWV0cy9zaGVldDEueG1sUEsFBgAAAAACAAIAiAAAAPUAAAAAAA=='
  expect(await readSheet(new File([Buffer.from(sheet, 'base64')], 'people.xlsx'))).toEqual([
    ['Ján & Eva', '', '', '9988'],
  ])
  expect(await readSheet(new File(['name;email'], 'people.csv'))).toBeUndefined()
})
