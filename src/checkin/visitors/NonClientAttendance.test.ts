import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import NonClientAttendance from './NonClientAttendance.vue'

afterEach(() => vi.restoreAllMocks())

const towel = { id: 9, name: 'Towel', price: 1.5 }
const sauna = { id: 10, name: 'Sauna', price: 5 }

it.each([
  ['a changed price', [towel]],
  ['the first product', []],
])('shows %s before it sells that with a visit', async (_, first) => {
  let attendance_products = first
  const sent = fakeService({
    'GET api/v2/manager/warehouse/products/attendance': () => ({ data: { attendance_products } }),
    'POST api/v2/manager/beep/nonclient/attendance': {},
  })
  const page = mount(NonClientAttendance, { props: { attendanceMenu: true } })
  await flushPromises()
  attendance_products = [{ ...towel, price: 2 }]
  const later = Date.now() + 3_600_000
  vi.spyOn(Date, 'now').mockReturnValue(later)
  const press = async () => {
    await page.get('.visitors-buttons button').trigger('click')
    await flushPromises()
    return sent.filter(({ body }) => body).map(({ body }) => body)
  }
  expect(await press()).toEqual([])
  expect(page.text()).toContain('Towel (2.00')
  expect(await press()).toMatchObject([{ products: [{ price: 2 }] }])
})

it('sells the chosen products with each visit, and counts the visits from zero at each opening', async () => {
  const sent = fakeService({
    'GET api/v2/manager/warehouse/products/attendance': { data: { attendance_products: [towel, sauna] } },
    'POST api/v2/manager/beep/nonclient/attendance': {},
  })
  const page = mount(NonClientAttendance, { props: { attendanceMenu: true } })
  await flushPromises()
  const press = async (text: string) => {
    await page
      .findAll('button, .v-chip')
      .find((one) => one.text().startsWith(text))!
      .trigger('click')
    await flushPromises()
  }

  const later = Date.now() + 60_000
  vi.spyOn(Date, 'now').mockReturnValue(later) // the money is taken first
  await press('Man')
  await press('Towel')
  bus.emit('initItems')
  await flushPromises()
  await press('Woman')
  await press('Woman')
  expect(
    sent
      .filter(({ body }) => body)
      .slice(0, 2)
      .map(({ body }) => body),
  ).toEqual([
    { gender: 'men', products: [towel, sauna].map((one) => ({ ...one, count: 1, discount: 0 })) },
    { gender: 'women', products: [{ ...sauna, count: 1, discount: 0 }] },
  ])
  expect(page.text()).toMatch(/Men - 1\s*Women - 2/)
  const loads = () => sent.filter(({ body }) => !body)
  expect(loads(), 'quick visits wait for no products').toHaveLength(2)

  await page.setProps({ attendanceMenu: false })
  await page.setProps({ attendanceMenu: true })
  expect(page.text()).toMatch(/Men - 0\s*Women - 0/)
  await flushPromises()
  expect(loads(), 'each opening shows what the gym sells now').toHaveLength(3)
  await press('Man')
  expect(sent.at(-1)!.body, 'what was left out before is sold again').toMatchObject({ products: [towel, sauna] })
})
