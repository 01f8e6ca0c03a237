import { afterAll, beforeAll, expect, it } from 'vitest'
import { askAs } from '../tests/ask'
import { createService, type Service } from './server'
import { day } from './time'

let service: Service

let asOwner: ReturnType<typeof askAs>

beforeAll(async () => {
  service = await createService({ clientOrigin: location.origin })
  asOwner = askAs(service, 0)
})
afterAll(() => service.close())

it('lets staff do what the owner has just allowed, until they are signed out', async () => {
  const asManager = askAs(service, 1)
  const accounts = 'owner/settings/staff-accounts'
  const { staff_accounts } = await asOwner(`GET ${accounts}`)
  const { name, email, account, tokens } = staff_accounts.find(({ id }: { id: number }) => id === 2)
  expect(tokens).toBe(1)

  const role = { permissions: ['stats_full_access'], categories: [2], dotypos_branch_id: '' }
  await asOwner(`PUT ${accounts}/${account.id}`, { name, email, ...role })
  expect((await asManager('GET user')).user.account.connectable.permissions).toEqual(['stats_full_access'])

  await asOwner(`POST ${accounts}/${account.id}/devices/sign-out`)
  expect((await asManager('GET user')).status).toBe(401)
})

it('leaves the desk in its gym when the owner switches to another one on the phone', async () => {
  const onPhone = askAs(service, 0)
  const gyms = async () => [(await asOwner('GET user')).user, (await onPhone('GET user')).user].map(gymOf)
  const gymOf = ({ account }: { account: { gym: { id: number } } }) => account.gym.id
  expect(await gyms()).toEqual([1, 1])
  await onPhone('POST user/accounts/switch', { account_id: service.people[0]!.accounts[1]!.id })
  expect(await gyms()).toEqual([1, 2])
})

it('tells staff what they left empty', async () => {
  const employee = { name: ' ', email: null, card_number: null, uuid: null, info: null }
  expect(await asOwner('POST manager/employees', employee)).toEqual({
    status: 422,
    errors: { name: [expect.any(String)] },
  })
})

it('shows the picture that somebody has uploaded', async () => {
  const manager = service.people[1]!
  const body = new FormData()
  body.append('profile_picture', new File(['my face'], 'me.jpg'))
  const headers = { Authorization: `Bearer ${service.sessions.createToken(manager)}` }
  await fetch(`${service.url}/api/v1/app/user/2/update/picture`, { method: 'POST', headers, body })
  const picture = await fetch(`${service.url}/api/v1/user/2/picture/${manager.image}`)
  expect(await picture.text()).toBe('my face')
})

it('bills an order to the company that the owner has corrected in the settings', async () => {
  const address = { city: 'Košice', country: 'SK', street: 'Hlavná 14', postal_code: '040 01' }
  const numbers = { identification_number: '12345678', vat_id: '', tax_id: '', note: '' }
  const company = { company_name: 'Iron Vole s.r.o.', ...numbers }
  await asOwner('PUT owner/gym/invoicing-information', { ...company, ...address })
  const corrected = { ...company, address }
  expect((await asOwner('GET owner/settings')).stripe_billing_company).toEqual(corrected)
  expect((await asOwner('GET owner/billing-information/company/')).company).toEqual(corrected)
})

it('takes the payment of an order by card, and leads back to where it was ordered', async () => {
  const item = { type: 'tablet', quantity: 2, description: 'Reader', unit_price: 450, total_price: 900 }
  const { order, payment_response } = await asOwner('POST owner/gym-orders', {
    payment_method: 'card',
    items: [item],
    email: 'owner@kavoro.example',
    phone_number: '421920418201',
    redirect_url: `${service.url}/api/v2/owner/gym-orders`,
  })
  expect(order).toMatchObject({ total_price: 900, paid_at: null })

  const { location } = await asOwner(`GET ${payment_response.redirect_url}`)
  const { orders } = await asOwner(`GET ${location}`)
  expect(orders[0]).toMatchObject({ id: order.id, paid_at: expect.any(String) })
})

it('counts the visitors of an hour as they were corrected', async () => {
  const today = { date_from: day(), date_to: day() }
  const hours = async () =>
    (await asOwner('POST owner/stats/non-clients-attendance?page=null', { ...today, per_page: 24 }))
      .non_client_attendance_stats.data
  const [hour] = await hours()
  await asOwner(`PUT owner/stats/non-clients-attendance/${hour.id}`, { men: 5, women: 0 })
  expect((await hours())[0]).toEqual({ ...hour, men: 5, women: 0 })
})

it('tells figures only to staff with the right to them', async () => {
  const asManager = askAs(service, 1)
  const { account } = (await asManager('GET user')).user
  const today = { date_from: day(), date_to: day() }
  async function answersFor(permissions: string[]) {
    const role = { permissions, categories: [], dotypos_branch_id: '' }
    await asOwner(`PUT owner/settings/staff-accounts/${account.id}`, { name: 'Martin Hudák', ...role })
    const calls = ['basic', 'attendance/export'].map((call) => asManager(`POST owner/stats/${call}`, today))
    return (await Promise.all(calls)).map(({ status }) => status)
  }
  expect(await answersFor([])).toEqual([403, 403])
  expect(await answersFor(['can_see_graphs_and_stats'])).toEqual([200, 403])
  expect(await answersFor(['stats_full_access'])).toEqual([403, 200])
  const correction = await asManager('PUT owner/stats/non-clients-attendance/2026122310', { men: 5, women: 0 })
  expect(correction.status).toBe(403)
})
