import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useSession } from '@/core/session'
import type { EventTemplate } from '@/store/events'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import EventDialog from './EventDialog.vue'
import type { Editor } from './eventForm'
import GlobalEventsUpdateDialog from './GlobalEventsUpdateDialog.vue'

vi.mock('@/shell/widgets/quill', () => ({
  createEditor: () => ({ on: () => {} }),
  enable: () => {},
  showHtml: () => {},
  htmlOf: () => '',
}))

const template = {
  ...{ id: 101, title: 'Spinning', name: 'Spinning', start: '2026-12-24 18:00:00', duration: 45, color: '#E0013F' },
  ...{ capacity: 16, capacityUsed: 0, maxBackups: 3, minimum_capacity: 0, price: '7.00', price_alternatives: [] },
  ...{ allowedTickets: [], locks: [], template: true, canceled: false, trainer_id: null, event_calendar_id: 1 },
  benefit_cards_extra_fees: { multisport: '2', up_balansea: '1' },
} as unknown as EventTemplate

const button = (name: string) =>
  [...document.querySelectorAll<HTMLElement>('.v-dialog button')].find(
    ({ textContent }) => textContent!.trim() === name,
  )
async function press(name: string) {
  button(name)!.click()
  await flushPromises()
}

async function open(
  given: Partial<Editor>,
  Dialog: typeof EventDialog | typeof GlobalEventsUpdateDialog = EventDialog,
) {
  useSession().setUser({ id: 1, account: { id: 10, type: 'owner', connectable: {} } } as User)
  const sent = fakeService({
    'POST api/v2/manager/events': { data: { event_id: 900 } },
    'PUT api/v2/manager/events/101': {},
    'POST api/v2/manager/events/templates/101/global-update': {},
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const lists = { trainers: [], allowedTickets: [], locks: [], eventCalendars: [] }
  const dialog = mount(Dialog as typeof EventDialog, {
    props: { modelValue: true, item: template, createDate: '2026-12-31', ...lists, ...given },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await flushPromises()
  return { dialog, sent }
}

it.each<[does: string, given: Partial<Editor>, body: object]>([
  [
    'publishes a class that knows its template',
    { updatableEventType: 'event_dropped' },
    { final: 1, date: '2026-12-31', base_event_id: 101, date_from: '18:00', name: 'Spinning', max_backups: 3 },
  ],
  [
    'makes a template of a copy',
    { item: { ...template, id: undefined as never } },
    { final: 0, date: '', base_event_id: null },
  ],
])('%s', async (_, given, body) => {
  const { dialog, sent } = await open(given)
  await press('Save')
  expect(sent).toMatchObject([{ call: 'POST api/v2/manager/events', body }])
  expect(dialog.emitted()).toMatchObject({ reloadEvents: [[undefined]], 'update:modelValue': [[false]] })
})

it('gives the id of the new class when somebody is to be signed in to it', async () => {
  const { dialog } = await open({ updatableEventType: 'event' })
  await press('Save and sign in clients')
  expect(dialog.emitted('reloadEvents')).toEqual([[900]])
})

const taken = { ...template, capacityUsed: 1 }
it.each<[string, Partial<Editor>, string[]]>([
  ['a template', {}, ['Delete']],
  ['a template that is published', { updatableEventType: 'event' }, []],
  ['a class with one person', { updatableEventType: 'event_update', item: taken }, ['Cancel event']],
  ['a cancelled class', { updatableEventType: 'event_update', item: { ...taken, canceled: true } }, []],
])('offers the right way to get rid of %s', async (_, given, offered) => {
  await open(given)
  expect(['Delete', 'Cancel event'].filter(button)).toEqual(offered)
})

it.each([
  ['a template', EventDialog, 'Save'],
  ['all classes of a template', GlobalEventsUpdateDialog, 'Update'],
])('takes one benefit card out of %s and leaves the other its surcharge', async (_, Dialog, save) => {
  const { sent } = await open({}, Dialog)
  await press('Permissions and sign-in types')
  document.querySelector<HTMLElement>('[aria-label="Sign in using MultiSport"]')!.click()
  await flushPromises()
  await press(save)
  expect(sent.map(({ body }) => (body as EventTemplate).benefit_cards_extra_fees)).toEqual([{ up_balansea: '1' }])
})

it.each([
  ['alternative price', 'Price alternatives (0)', 'Price *'],
  ['surcharge', 'Permissions and sign-in types', 'Benefit card surcharge'],
])('keeps the part open in which no %s is given, or it would be saved as nothing to pay', async (_, part, label) => {
  await open({})
  await press(part)
  if (button('Add price alternative')) await press('Add price alternative')
  const field = [...document.querySelectorAll('input')].findLast(({ labels }) => labels?.[0]?.textContent === label)!
  field.value = ''
  field.dispatchEvent(new Event('input'))
  await flushPromises()
  document.querySelector<HTMLElement>('.v-expansion-panel-title--active')!.click()
  await flushPromises()
  expect(document.activeElement).toBe(field)
  expect(button('Save')).toHaveProperty('disabled', true)
})

it('unfolds the part in which the service refuses something', async () => {
  await open({ updatableEventType: 'event' })
  fakeService({
    'POST api/v2/manager/events': { status: 422, data: { errors: { locks: ['This door is gone.'] } } },
  })
  await press('Save')
  const unfolded = document.querySelector('.v-expansion-panel--active')
  expect(unfolded?.textContent).toContain('This door is gone.')
})
