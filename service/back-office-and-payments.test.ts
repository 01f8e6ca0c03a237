import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { askAs } from '../tests/ask'
import { createService, type Service } from './server'
import { chargeCard, startDotypay } from './terminals'
import { sell } from './till'

let service: Service

beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
})
afterAll(() => service.close())

it('lets an operator work as the owner of a gym, without the back office, and come back', async () => {
  const asOperator = askAs(service, 3)
  const who = async () => {
    const { user, impersonated } = await asOperator('GET user')
    return [user.account.type, user.account.gym?.id, impersonated]
  }
  const start = () => asOperator('POST admin/impersonate/start', { type: 'gym', id: 2, as: 'owner' })

  await start()
  expect(await who()).toEqual(['owner', 2, true])
  expect((await asOperator('GET admin/gyms?type=partner')).status).toBe(403)

  expect((await asOperator('GET /impersonate/stop')).status).toBe(302)
  expect(await who()).toEqual(['admin', undefined, false])
})

const sellWater = (price: number, paymentMethod: string) =>
  sell(service.gyms[0]!, service.people[0]!, {
    lines: [{ id: 1, name: 'Mineral water', price, count: 1, discount: 0 }],
    paymentMethod,
  })

/** What the desk hears of card payments. */
function listen() {
  const push = vi.spyOn(service, 'pushToGym').mockReturnValue()
  return () => push.mock.calls.splice(0).map(([, , fields]) => fields)
}

it('takes a card payment at the terminal, and once more when the customer cancelled', () => {
  vi.useFakeTimers()
  const heard = listen()
  const gym = service.gyms[0]!
  const order = sellWater(4.99, 'card_payment')
  chargeCard(service, gym, order, 1)
  const payment_id = order.dotypay_payment!.id
  expect(heard()).toEqual([{ payment_type: 'payment_initialized', amount: 4.99, payment_id }])
  vi.advanceTimersByTime(10_000)
  expect(heard()).toEqual([{ payment_type: 'payment_finished', amount: 4.99, payment_id, result_code: 204 }])
  expect(order.dotypay_payment).toMatchObject({ status: 'failed', paid_at: null })

  startDotypay(service, gym, order.dotypay_payment!)
  vi.advanceTimersByTime(10_000)
  expect(heard().at(-1)).toMatchObject({ payment_type: 'payment_finished', result_code: 0 })
  expect(order.dotypay_payment).toMatchObject({ status: 'paid', paid_at: expect.any(String) })
})

it('sends no terminal a cash payment, or a card payment without a chosen terminal', () => {
  const heard = listen()
  const gym = service.gyms[0]!
  chargeCard(service, gym, sellWater(2, 'cash'), 1)
  chargeCard(service, gym, sellWater(2, 'card_payment'), null)
  expect(heard()).toEqual([])
})

it('gives back no more than was paid', async () => {
  const asOwner = askAs(service, 0)
  const { charges } = await asOwner('GET owner/online-payments/loader?items_per_page=20')
  const { id, amount } = charges.find((charge: { status: string }) => charge.status === 'succeeded')
  const refund = (refund_amount: number) =>
    asOwner(`POST owner/online-payments/${id}/refund`, { refund_amount }).then(({ status }) => status)

  expect(await refund(amount / 100 - 1)).toBe(200)
  expect(await refund(2)).toBe(422)
  expect((await asOwner(`GET owner/online-payments/${id}`)).charge.amount_refunded).toBe(amount - 100)
})

it('keeps keys and refunds from everybody but the owner', async () => {
  const asManager = askAs(service, 1)
  const calls = [
    ...['dotypay', 'multisport/connect', 'payment-gateway/comgate/connect'].map((path) => `GET owner/${path}`),
    ...['DELETE owner/dotypos/1', 'POST owner/payment-gateway/onboarding/start'],
  ]
  const answers = [
    ...calls.map((call) => asManager(call)),
    asManager('POST owner/online-payments/comgate/1499/refund', { refund_amount: 1 }),
  ]
  expect((await Promise.all(answers)).map(({ status }) => status)).toEqual([...calls, 0].map(() => 403))
})
