import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { askAs } from '../tests/ask'
import { closeAccount } from './accounts'
import type { Client } from './clients'
import type { Gym } from './gyms'
import { createService, type Service } from './server'
import { isValid, isInGym } from './visits'

let service: Service
let gym: Gym
let send: ReturnType<typeof askAs>
const pushed = vi.fn()

beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
  gym = service.gyms[0]!
  send = askAs(service)
})
beforeEach(() => void (service.pushToGym = pushed.mockReset()))
afterAll(() => service.close())

const read = (code: string) =>
  fetch(`${service.url}/api/v1/reader/pip/${gym.uuid}/${encodeURIComponent(code)}`, { method: 'POST' })

/** The latest check-in that the desk was told of. */
const told = () => pushed.mock.calls.findLast(([, kind]) => kind === 'PipNotification')?.[2]
const lockerOf = ({ id }: Client) => gym.occupiedLockers.find(({ clientId }) => clientId === id)
const outside = (ticket: string) =>
  gym.clients.find((client) => !isInGym(client) && client.tickets.some((one) => one.name === ticket && isValid(one)))!

it('lets a child in with the membership that a parent shares, and takes the entry from it', async () => {
  const parent = outside('Ten-entry pass')
  const ticket = parent.tickets.find((one) => one.name === 'Ten-entry pass' && isValid(one))!
  const child = gym.clients.find((client) => !isInGym(client) && !client.tickets.length)!
  const { credit, cost } = ticket
  ticket.shared_with = child.id
  await read(child.uuid)
  expect(told()).toMatchObject({ inout: 'in', status: 'active', user: { id: child.id }, shared_ticket: 1 })
  expect(ticket.credit).toBeCloseTo(credit - cost)
  ticket.shared_with = null
})

it('lets a card in and out: one entry, and a locker for the time between', async () => {
  const client = outside('Ten-entry pass')
  const { credit, cost } = client.tickets[0]!

  await read(client.uuid)
  expect(told()).toMatchObject({
    inout: 'in',
    status: 'active',
    user: { id: client.id },
    ticket: { credit: credit / cost - 1 },
  })
  expect(told().locker_number).toBe(lockerOf(client)!.number)

  await read(client.uuid)
  expect(told()).toMatchObject({ inout: 'out', ticket: { credit: credit / cost - 1 } })
  expect(lockerOf(client)).toBeUndefined()
})

it('offers to register an unknown card', async () => {
  await read('04/new')
  expect(pushed.mock.calls).toEqual([[1, 'CardNotification', { uuid: '04/new', new: true, no_redirect: 0 }]])
})

it('takes the entry from a pass only when the desk has chosen the sauna', async () => {
  const client = outside('Sauna ten-entry pass')
  const ticket = client.tickets[0]!
  const { credit, cost } = ticket
  await read(client.uuid)
  const { pip_id: pip, status } = told()
  expect([status, ticket.credit]).toEqual(['sauna', credit])

  const choice = { pip, sauna: 1, minutes: '45', asproduct: 'on' }
  await send('POST manager/beep/process', choice)
  expect(told()).toMatchObject({ pip_id: pip, status: 'active', show_small_notification: false })
  expect(ticket.credit).toBe(credit - cost)
  expect((await send('POST manager/beep/process', choice)).status).toBe(422)
})

it('refuses a client without a membership if the gym demands one', async () => {
  const client = gym.clients.find((one) => !isInGym(one) && !one.tickets.length)!
  gym.settings.enable_no_tickets = 0
  const { success, pip_status_text } = await send(`GET manager/beep/manual/${client.id}`)
  expect([success, pip_status_text]).toEqual([false, 'The client has no membership.'])
  expect((await read(client.uuid)).status).toBe(422)
  expect(isInGym(client)).toBe(false)
})

it('leaves an account open on the way out, or closes it, as the gym wants', async () => {
  const water = { id: 1, name: 'Mineral water', price: 1.2, count: 2, discount: 0 }
  const visit = async (client: Client) => {
    await read(client.uuid)
    await send(`POST manager/clients/${client.id}/products`, {
      products: [water],
      productsFromCredit: -1,
      paymentMethod: 'cash',
    })
    await read(client.uuid)
    return told()
  }
  const [first, second] = gym.clients.filter((one) => !isInGym(one) && one.tickets[0]?.type === 'period')
  expect(await visit(first!)).toMatchObject({ flags: ['products'], receipt: { products: [water] } })

  gym.settings.manual_handle_non_ticket_receipts = 0
  expect(await visit(second!)).toMatchObject({ flags: ['products'], receipt: null })
  expect(gym.orders[0]).toMatchObject({ connectable_id: second!.id, total_price_discounted: 2.4 })
})

it('opens an account with a locker that is taken by hand, and frees the locker with it', async () => {
  gym.settings.auto_open_receipt_on_locker_occupy = 1
  const place = { gender: 'man', number: 27, group: 10, force: 0 }
  const { locker } = await send('PUT manager/lockers/number', place)
  expect(gym.receipts.at(-1)).toMatchObject({ id: locker.receipt_id, type: 'locker' })

  closeAccount(gym, service.people[0]!, gym.receipts.at(-1), { clientId: null })
  const { groups } = await send('GET manager/lockers/evidence')
  expect(groups[0].menLockers[27]).toBe('free')
})
