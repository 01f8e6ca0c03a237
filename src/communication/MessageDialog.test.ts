/*
 * Drives the message dialog from the bus event that opens it to the requests that it sends, with a
 * faked service in place of the network. Tests open it through `open`, type by emitting the
 * stubbed editor's update event, and press buttons by their label. Timers are faked, so the pause
 * before the confirming button takes a press has to be passed by hand with `waitForButton`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { useSession } from '@/core/session'
import { bus, type Events } from '@/platform/bus'
import RichTextEditor from '@/shell/widgets/RichTextEditor.vue'
import type { GymEvent } from '@/store/events'
import type { User } from '@/store/users'
import { fakeService, type Reply } from '../../tests/fakeService'
import MessageDialog from './MessageDialog.vue'

const PREVIEW = 'POST api/v2/owner/communication/preview'
const SEND = 'POST api/v2/owner/communication'
const preview = { data: { recipients_count: 2, sms_count: 0, single_sms_size: 1, sms_total_price: 0 } }
const event = { id: 7, title: 'Yoga', start: '2026-12-24 18:00:00' } as GymEvent

const signIn = (type: string, permissions: string[] = []) =>
  useSession().setUser({ id: 1, account: { id: 10, type, connectable: { permissions } } } as User)
beforeEach(() => {
  vi.useFakeTimers()
  signIn('owner')
})

/**
 * Searches the document, since a Vuetify dialog is rendered outside the component that owns it.
 * Without a match this returns undefined despite the `!`, and `press` then throws.
 */
const button = (name: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('.v-dialog button')].find(
    ({ textContent }) => textContent!.trim() === name,
  )!
async function press(name: string) {
  // A native click on a disabled button fires no event, so a press that comes too early does
  // nothing instead of failing.
  button(name).click()
  await flushPromises()
}
const waitForButton = () => vi.advanceTimersByTimeAsync(1000)
/**
 * Keeps the order and repeated keys of the form data, so comparisons check these too.
 */
const bodyOf = ({ body }: { body: unknown }) => [...(body as FormData)].map(([key, value]) => `${key}: ${value}`)

async function open(payload: Events['prepareForMessageSend'], answers: Reply[] = []) {
  const sent = fakeService({
    [PREVIEW]: preview,
    // Each sending takes the next answer; once they are used up, it gets an empty one.
    [SEND]: () => answers.shift() ?? {},
    'GET api/v2/manager/clients/all': { data: { clients: [] } },
  })
  const dialog = mount(MessageDialog, {
    attachTo: document.body,
    global: { stubs: { RichTextEditor: true, RouterLink: true } },
  })
  // Emitted only after mounting, because the dialog has to be listening by then.
  bus.emit('prepareForMessageSend', payload)
  await flushPromises()
  const write = async (text: string) => {
    dialog.findComponent(RichTextEditor).vm.$emit('update:modelValue', text)
    await flushPromises()
  }
  const requests = (call: string) => sent.filter((request) => request.call === call)
  return { write, requests }
}

it.each<[string, Events['prepareForMessageSend'], string[]]>([
  ['one client', [null, 'selected_clients', [5]], ['type: selected_clients', 'send_type: email', 'clients[]: 5']],
  [
    'the participants of an event',
    [event, 'clients_signed_in_to_an_event', []],
    ['connectable_id: 7', 'connectable_type: event', 'type: clients_signed_in_to_an_event', 'send_type: email'],
  ],
])('writes to %s', async (_, payload, audience) => {
  const { write, requests } = await open(payload)
  await write('<p>Hello</p>')
  await press('Review before sending')
  await press('Confirm sending message')
  // The button for confirming is there as soon as the preview has arrived, but a quick double
  // press must not send anything.
  expect(requests(SEND), 'a second press of the first button').toEqual([])
  await waitForButton()
  await press('Confirm sending message')
  expect(bodyOf(requests(PREVIEW)[0]!)).toEqual(['text: <p>Hello</p>', ...audience])
  // Sending repeats the fields of the preview and adds the title, even an empty one.
  expect(requests(SEND).map(bodyOf)).toEqual([['text: <p>Hello</p>', ...audience, 'title: ']])
})

it('begins a new message each time it opens, even while another one is being typed', async () => {
  const { write, requests } = await open([null, 'selected_clients', [5]])
  await write('<p>For Eva alone</p>')
  // This message has a text but no recipients, so only the missing recipients can disable the
  // button.
  bus.emit('prepareForMessageSend', [null, '', [], 'Summer', '<p>Sun</p>'])
  await flushPromises()
  expect(document.querySelector<HTMLInputElement>('[name=title]')!.value).toBe('Summer')
  expect(button('Review before sending').disabled, 'nobody is chosen').toBe(true)

  // Now it is the other way round: there are recipients, and the text of the former message must
  // be gone.
  bus.emit('prepareForMessageSend', [null, 'all_clients'])
  await flushPromises()
  expect(button('Review before sending').disabled, 'nothing is written').toBe(true)
  await write('<p>For all</p>')
  await press('Review before sending')
  expect(bodyOf(requests(PREVIEW)[0]!)).toEqual(['text: <p>For all</p>', 'type: all_clients', 'send_type: email'])
})

it.each<Reply>(['silence', { status: 500 }])(
  'is not sent a second time by a mere press after %j, when it may have gone out',
  async (reply) => {
    const { write, requests } = await open([null, 'all_clients'], [reply])
    await write('<p>Hello</p>')
    await press('Review before sending')
    await waitForButton()
    await press('Confirm sending message')
    expect(document.body.textContent).toContain('may have gone through')
    // The button stays disabled after an unclear outcome, so the next press leaves the count of
    // sent messages at one.
    expect(button('Confirm sending message').disabled).toBe(true)
    await press('Confirm sending message')
    expect(requests(SEND)).toHaveLength(1)
  },
)

it('opens only for people who may write to all clients', async () => {
  signIn('trainer')
  await open([null, 'all_clients'])
  expect(document.querySelector('.v-dialog')).toBeNull()
  // The dialog mounted above hears this second event too, so the permission must count as it is
  // when the event arrives.
  signIn('trainer', ['can_communicate'])
  bus.emit('prepareForMessageSend', [null, 'all_clients'])
  await flushPromises()
  expect(document.querySelector('.v-dialog')).not.toBeNull()
})
