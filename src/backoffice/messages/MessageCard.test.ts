/*
 * Takes a message from typing through the confirmation to sending. `write()` mounts the card and
 * fills it in, `press()` submits the form and `confirm()` answers the dialog, so they have to run
 * in this order. The mocks for `send` and `count` refuse, answer or stay pending, which shows when
 * the card asks, keeps its text or holds back.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import MessageCard from './MessageCard.vue'

/**
 * Searches the whole document, because the dialog isn't looked for inside the card.
 */
const button = (name: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('button')].find(({ textContent }) => textContent === name)
const question = () => document.querySelector('.v-dialog')?.textContent ?? ''

async function write(props: Pick<InstanceType<typeof MessageCard>['$props'], 'send' | 'count'>) {
  const card = mount(MessageCard, { props: { title: 'All', isPlain: true, ...props }, attachTo: document.body })
  const [subject, text] = [card.find('input[type=text]'), card.find('textarea')]
  await subject.setValue('News')
  // A subject without a text isn't enough to send.
  expect(button('Send a message')!.disabled).toBe(true)
  await text.setValue('We are open.')
  const press = async () => {
    // Submits the form itself, so it gets through even where the button is disabled.
    await card.find('form').trigger('submit')
    await flushPromises()
  }
  const confirm = async () => {
    button('Confirm')!.click()
    await flushPromises()
  }
  const typed = () => [subject, text].map(({ element }) => (element as HTMLInputElement).value)
  return { press, confirm, typed }
}
/**
 * The test types only the subject and the text; the other two values are what the card starts
 * with.
 */
const message = { subject: 'News', text: 'We are open.', locale: '', type: 'test' }

it('sends only after somebody has confirmed the recipients, and keeps the text if the service refuses it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const send = vi.fn().mockRejectedValueOnce(new Error('refused')).mockResolvedValue({})
  const { press, confirm, typed } = await write({ send })
  await press()
  expect(question()).toContain('(Všetci)')
  expect(send).not.toHaveBeenCalled()
  await confirm()
  // One call so far, and both fields still hold their text, so the second attempt needs no typing.
  expect([send.mock.calls, typed()]).toEqual([[[message]], ['News', 'We are open.']])

  await press()
  await confirm()
  expect([send.mock.calls.length, typed()]).toEqual([2, ['', '']])
})

it('asks for a confirmation with the number of clients, and only if that number is known', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Refuses first and then answers 0, which has to appear as a number and not pass for an unknown
  // count.
  const count = vi.fn().mockRejectedValueOnce(new Error('refused')).mockResolvedValue(0)
  const { press } = await write({ send: vi.fn(), count })
  await press()
  expect(question()).toBe('')
  await press()
  expect(question()).toContain('(0)')
  expect(count).toHaveBeenLastCalledWith(message)
})

it('does not send a message again while it is being sent', async () => {
  // Never settles, so the first message is still on its way during all later steps.
  const send = vi.fn(() => new Promise(() => {}))
  const { press, confirm } = await write({ send })
  await press()
  await confirm()
  button('Cancel')!.click()
  await flushPromises()
  await press() // by the Enter key
  await confirm()
  expect(send).toHaveBeenCalledOnce()
})
