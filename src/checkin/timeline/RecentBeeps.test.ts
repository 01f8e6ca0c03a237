import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { bus, type SocketNotification } from '@/platform/bus'
import '@/pos/sale-dialog/CloseReceiptDialog.vue' // fetched lazily, it would come too late on a busy machine
import { useRoot } from '@/store'
import type { Beep } from '@/store/beeps'
import type { Gym } from '@/store/gyms'
import { aBeep } from '../../../tests/aBeep'
import { fakeService } from '../../../tests/fakeService'
import RecentBeeps from './RecentBeeps.vue'

beforeEach(() => {
  fakeService({})
  useRoot().myGym = { currency: 'EUR' } as Gym
  useRoot().gymSettings = { warehouse: 1 }
})

function open(props: InstanceType<typeof RecentBeeps>['$props'] = {}) {
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:all(.*)', component: {} }] })
  const timeline = mount(RecentBeeps, { props, global: { plugins: [router] }, attachTo: document.body })
  return { timeline, router, names: () => timeline.findAll('.beep-name').map((name) => name.text()) }
}
async function push(beep: Beep) {
  bus.emit('notification:PipNotification', { type: 'PipNotification', ...beep } as unknown as SocketNotification)
  await flushPromises()
}
const somebody = (id: number, name: string, fields: Partial<Beep> = {}) =>
  aBeep({ id, pip_id: id, user: { ...aBeep().user, id, name }, ...fields })

it('puts each push first, in place of the older record of the same check-in', async () => {
  const { names, timeline } = open({ beeps: [somebody(1, 'Adam'), somebody(2, 'Eva')] })
  await push(somebody(3, 'Ivan'))
  await push(somebody(2, 'Eva', { id: 9, ticket_name: 'Annual' }))
  expect(names()).toEqual(['Eva', 'Ivan', 'Adam'])
  expect(timeline.get('.beep').text()).toContain('Membership active (Annual)')
})

it('keeps the entry whose menu is open, however many come in', async () => {
  const { names, timeline } = open({ beeps: [somebody(1, 'Adam', { notes: ['Owes a towel'] })] })
  const openNotes = timeline.get('[aria-label="Notes"]')
  await openNotes.trigger('click')
  const comeIn = async (first: number) => {
    for (let id = first; id < first + 6; id++) await push(somebody(id, `Guest ${id}`))
  }
  await comeIn(2)
  expect(names()).toContain('Adam')
  expect(document.body.textContent).toContain('Owes a towel')
  await openNotes.trigger('click')
  await comeIn(8)
  expect(names()).not.toContain('Adam')
})

it('tells who has come and whether the membership holds, though a push lacks all that is a list', async () => {
  const { names, timeline } = open()
  const { rewards, flags, notes, ...beep } = somebody(1, 'Adam')
  expect([rewards, flags, notes]).toEqual([[], [], []])
  await push({ ...beep, appliedRules: null, categories: null } as unknown as Beep)
  expect(names()).toEqual(['Adam'])
  expect(timeline.get('.beep-verdict').text()).toContain('Membership active')
})

it('celebrates a reward also in a browser that cannot tell whether an element is visible', async () => {
  const missing = new TypeError('checkVisibility is not a function')
  vi.spyOn(Element.prototype, 'checkVisibility').mockThrow(missing)
  open()
  await push(somebody(1, 'Adam', { rewards: ['Free coffee'] }))
  expect(document.querySelectorAll('.confetti-piece').length).toBeGreaterThan(0)
})

it('shows only check-ins that wait for a choice, and nothing when there are none', async () => {
  const { names, timeline } = open({ defaultHidden: true })
  expect(timeline.text()).toBe('')
  await push(somebody(1, 'Adam'))
  await push(somebody(2, 'Eva', { status: 'ticketselect' }))
  expect(names()).toEqual(['Eva'])
  await push(somebody(2, 'Eva'))
  expect(timeline.text()).toBe('')
})

it('asks for no choice any more once the visit has ended, but does so for the next visit', async () => {
  const entry = somebody(1, 'Adam', { status: 'ticketselect', created_at: '2026-03-02 17:42:00' })
  const exit = { ...entry, pip_id: 3, inout: 'out', status: 'active', created_at: '2026-03-02 18:42:00' } as const
  const beeps = [entry, somebody(2, 'Eva', { status: 'ticketselect' })]
  const { names, timeline } = open({ defaultHidden: true, beeps })
  await timeline.get('[aria-expanded]').trigger('click') // all, also in a low window
  await push(exit)
  expect(names()).toEqual(['Eva'])
  await push({ ...entry, pip_id: 4, created_at: '2026-03-02 19:42:00' })
  await push(exit) // it is pushed again once its bill is paid
  expect(names()).toEqual(['Adam', 'Eva'])
})

it.each<[who: string, fields: Partial<Beep>, texts: string[]]>([
  ['holds nothing', { flags: ['noticket'] }, ['No membership']],
  ['owes', { flags: ['notpaid:12.50'] }, ['Unpaid 12,50 EUR']],
  ['waits', { status: 'sauna' }, ['Enter the required information', 'Choose a sauna or solarium']],
  ['comes from the franchise', { foreign_ticket: 1 }, ['The membership is active in the franchise gym']],
  ['has a benefit card', { multisport_visit_uuid: 'a1' }, ['MultiSport - a1']],
  ['took nothing', {}, ['Bill items: No products']],
  [
    'took something',
    {
      products: [
        { name: 'Water', price: 10, count: 2, discount: 10 },
        { name: 'Towel', price: 5 },
      ],
    },
    ['Water: 2x 10.00 € (- 10%)', 'Towel: 1x 5', 'Total: 23.00 €'],
  ],
])('tells of somebody who %s', (_, fields, texts) => {
  const text = open({ beeps: [aBeep(fields)] })
    .timeline.text()
    .replace(/\s+/g, ' ')
  for (const expected of texts) expect(text).toContain(expected)
})

it('opens what a check-in waits for, but nothing for the membership of another gym', async () => {
  const asked = vi.fn()
  bus.on('showTicketSelect', asked)
  const { timeline, router } = open({ beeps: [somebody(7, 'Eva', { status: 'ticketselect' })] })
  await timeline.get('.beep-verdict > .bare-button').trigger('click')
  expect(asked.mock.calls).toEqual([[[7, 7, 'Eva']]])

  await timeline.setProps({ beeps: [somebody(7, 'Eva', { foreign_ticket: 1 })] })
  const go = vi.spyOn(router, 'push')
  await timeline.get('.beep-verdict > .bare-button').trigger('click')
  expect(go).not.toHaveBeenCalled()
})

it.each([
  ['the same locker', {}, 1],
  ['one with the same number in another group', { locker_group: 4 }, 0],
  ['a locker whose former holder has left', { pip_link: 2 }, 0],
])('asks again who has which locker when somebody gets %s', async (_, former, times) => {
  const locker = { locker_number: 24, locker_group: 3 }
  const asked = vi.fn()
  bus.on('getDashboardInfo', asked)
  open({ beeps: [somebody(1, 'Adam', { ...locker, ...former })] })
  await push(somebody(2, 'Eva', locker))
  expect(asked).toHaveBeenCalledTimes(times)
})

it('changes the locker of a client who is inside, in a menu at the pressed button', async () => {
  const asked = vi.fn()
  bus.on('showLockerChangeMenu', asked)
  const locker = { locker_number: 24, locker_group: 3, locker_group_name: 'Women' }
  const { timeline } = open({ beeps: [aBeep(locker)] })
  await timeline.get('#recent-beeps-locker-1').trigger('click')
  expect(asked.mock.calls).toEqual([[[5, 'Eva', 3, 'woman', 24, '#recent-beeps-locker-1']]])
  bus.emit('lockerChanged', [5, 31])
  await flushPromises()
  expect(timeline.text()).toContain('Women\u00a031')
  await timeline.setProps({ beeps: [aBeep({ ...locker, pip_link: 2 })] })
  expect(timeline.text()).toContain('Women\u00a024')
  expect(timeline.text()).not.toContain('Change locker')
})

it('names the client before it closes an account, and then offers to close it no more', async () => {
  fakeService({
    'GET api/v2/manager/receipts/3': { data: { selected: [], payment_method: null } },
    'DELETE api/v2/manager/receipts/3?type=receipt&payment_method=cash': { data: { order: { id: 8 } } },
  })
  const { timeline } = open({ beeps: [aBeep({ inout: 'out', receipt: { id: 3, products: [] } })] })
  await timeline.get('[aria-label="Close the bill"]').trigger('click')
  await vi.waitFor(() => expect(document.body.textContent).toContain('close the account of Eva?'), 4000)
  await flushPromises()
  await new DOMWrapper(document.body).get('.close-receipt').trigger('submit')
  await vi.waitFor(() => expect(timeline.text()).not.toContain('Account to close'))
})
