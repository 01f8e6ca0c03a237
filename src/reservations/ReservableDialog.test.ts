/*
 * Drives the resource dialog through editing, creating and deleting against a fake service. Each
 * test opens it with `open`, works with the visible labels and buttons, and then compares the
 * recorded requests and bus events. The trainers are requested on opening, so the first request of
 * the form itself is `sent[1]`.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import type { Reservable } from '@/store/reservables'
import type { User } from '@/store/users'
import { fakeService } from '../../tests/fakeService'
import ReservableDialog from './ReservableDialog.vue'

/**
 * Numbers and numeric texts are mixed on purpose of the checks below: the VAT '20' has to be sent
 * as 20. Ticket 5 and trainer 14 are tied to the court although the one isn't offered any more and
 * the other is deleted.
 */
const court = {
  ...{ id: 2, name: 'Squash court', capacity: '1', vat_amount: '20', time_period_multiplier: 30 },
  ...{ price_for_time_period_multiplier: '12.00', days_latest_reservation: 30, allowed_for: 'clients' },
  ...{ deadline: 24, login_deadline: 0, shortest_time_period: 3, longest_time_period: '', trainer_id: 14 },
  ...{ enable_card_payments: 1, no_card_disabled: 0, no_ticket_disabled: 0, notification_emails: ['a@b.example'] },
  ...{
    allowed_tickets: [
      { id: 4, name: 'Gold' },
      { id: 5, name: 'No longer sold' },
    ],
    locks: [{ id: 7, name: 'Door' }],
    currency: null,
  },
  ...{ description: null, maximum_extra_attendees: 0, public: 1 },
} as Reservable

/**
 * The dialog is rendered into the body, where the mounted wrapper's own `find` doesn't reach.
 */
const page = new DOMWrapper(document.body)
const dialogText = () => page.get('.v-dialog').text()
/**
 * The label must match exactly, including the ' *' of required fields. An unknown label makes the
 * test throw.
 */
const inputOf = (label: string) =>
  page
    .findAll<HTMLInputElement>('.v-input')
    .find((one) => one.find('label').text() === label)!
    .get('input')
/**
 * Takes the last button with that text, so with several of the same name the one furthest down the
 * document is pressed.
 */
const press = async (name: string) => {
  await page
    .findAll('button')
    .findLast((one) => one.text() === name)!
    .trigger('click')
  await flushPromises()
}

async function open(item?: Reservable) {
  useSession().setUser({ id: 1, account: { id: 10, type: 'owner', connectable: {} } } as User)
  const trainer = (id: number, name: string, deleted_at: string | null) => ({ id, user: { name }, deleted_at })
  // Petra and Ivan are both deleted, but only Petra, number 14, is the court's trainer.
  const trainers = [trainer(3, 'Simona', null), trainer(14, 'Petra', '2026-11-01'), trainer(15, 'Ivan', '2026-11-01')]
  const sent = fakeService({
    'GET api/v2/manager/trainers?with_hidden=1': { data: { trainers } },
    'POST api/v2/owner/reservables': {},
    'PUT api/v2/owner/reservables/2': {},
    'DELETE api/v2/owner/reservables/2': {},
  })
  const told: string[] = []
  bus.on('*', (event) => told.push(event))
  // Ticket 5 is left out here, so the dialog can know its name only from the court itself.
  const lists = { allowedTickets: [{ id: 4, name: 'Gold' }], locks: [{ id: 7, name: 'Door' }] }
  const dialog = mount(ReservableDialog, { props: { modelValue: true, item, ...lists }, attachTo: document.body })
  await flushPromises()
  return { dialog, sent, told }
}

it('saves everything as it was, except what somebody has changed', async () => {
  const { dialog, sent, told } = await open(court)
  // The shortest reservation is 3 intervals of 30 minutes, which makes 90.
  expect(dialogText()).toContain('90 minutes')
  expect(dialogText()).toContain('Petra')
  await press('Permissions and sign-in types')
  expect(dialogText()).toContain('No longer sold')
  await inputOf('Title *').setValue('Court 1')
  await press('Save')
  // `toMatchObject` compares only the listed fields. Both tickets must be sent, or saving a new
  // title would silently take ticket 5 from the court.
  expect(sent[1]).toMatchObject({
    call: 'PUT api/v2/owner/reservables/2',
    body: {
      ...{ name: 'Court 1', vat_amount: 20, deadline: '24', login_deadline: 0, trainer_id: 14, tickets: [4, 5] },
      ...{
        locks: [7],
        notification_emails: ['a@b.example'],
        enable_card_payments: 1,
        price_for_time_period_multiplier: '12.00',
      },
    },
  })
  expect(told).toEqual(['initItems', 'notifyItemEdited', 'getSidebarInfo'])
  expect(dialog.emitted('update:modelValue')).toEqual([[false]])
})

it('shows an empty form for a new resource after another one was edited', async () => {
  const { dialog, sent } = await open(court)
  // The same mounted dialog is closed and opened again, since a fresh one couldn't show values
  // left over from the court.
  await dialog.setProps({ modelValue: false })
  await dialog.setProps({ modelValue: true, item: undefined })
  await flushPromises()
  // The price is typed with a decimal comma and must arrive as the number 8.5.
  const typed = { 'Title *': 'Sauna', 'Capacity *': '4', 'Price *': '8,5', 'Time interval *': '30' }
  const counted = { 'Furthest reservation *': '14', 'Shortest reservation (number of time intervals) *': '1' }
  for (const [label, text] of Object.entries({ ...typed, ...counted })) await inputOf(label).setValue(text)
  await flushPromises()
  await press('Save')
  // Fields that nobody filled in must hold the defaults, not the court's values: the deadline is 0
  // instead of 24, and `allowed_for` is 'all' instead of 'clients'.
  expect(sent[1]).toMatchObject({
    call: 'POST api/v2/owner/reservables',
    body: {
      ...{ name: 'Sauna', capacity: 4, price_for_time_period_multiplier: 8.5, allowed_for: 'all', vat_amount: 0 },
      ...{ deadline: 0, login_deadline: 0, trainer_id: null, tickets: [], locks: [], notification_emails: [] },
    },
  })
})

it('asks before it deletes a resource', async () => {
  const { dialog, sent, told } = await open(court)
  await press('Delete')
  // The one request so far is that for the trainers, so pressing Delete alone has sent nothing.
  expect(sent).toHaveLength(1)
  await press('Confirm removal')
  expect(sent.at(-1)!.call).toBe('DELETE api/v2/owner/reservables/2')
  // Deleting announces 'reloadReservables' first, where saving announces 'initItems'.
  expect(told).toEqual(['reloadReservables', 'notifyItemRemoved', 'getSidebarInfo'])
  expect(dialog.emitted('update:modelValue')).toEqual([[false]])
})
