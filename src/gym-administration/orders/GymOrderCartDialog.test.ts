import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../../tests/fakeService'
import { storage } from '@/platform/storage'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { useCart } from '@/store/cart'
import GymOrderCartDialog from './GymOrderCartDialog.vue'

const line = { type: 'tablet', quantity: 1, description: 'Reader', unit_price: 450, total_price: 450 } as const

it.each([
  ['sk', 'bank_transfer'],
  ['pl', 'card'],
])('a gym with the locale %s that last paid by card now pays by %s', async (locale, payment_method) => {
  storage.set('gymOrderPaymentMethod', 'card')
  useRoot().myGym = { id: 1, locale } as Gym
  useCart().add({ ...line, variant: 'black', additional: 'eu' })
  const sent = fakeService({
    'GET api/v2/owner/billing-information/company/': {},
    'GET api/v2/owner/billing-information/company/shipping': { data: { company: { company_name: 'Gym' } } },
    'POST api/v2/owner/gym-orders': { data: { order: { number: 7, payment_method } } },
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  mount(GymOrderCartDialog, {
    props: { modelValue: true, phoneNumber: '421920418201' },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await flushPromises()
  const find = (selector: string) => document.querySelector<HTMLElement>(`.v-dialog ${selector}`)!
  find('.v-card-actions input').click()
  await flushPromises()
  find('.v-card-actions .v-btn').click()
  await flushPromises()
  const order = sent.find(({ call }) => call.startsWith('POST'))!
  expect(order.body).toMatchObject({ payment_method, phone_number: '421920418201', items: [{ quantity: 1 }] })
  expect(useCart().lines).toEqual([])
})
