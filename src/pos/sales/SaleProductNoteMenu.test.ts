/*
 * Follows one note through a save that fails, a closing and reopening of its card, and a second
 * save that succeeds. The steps build on each other: the text typed before the failure is the one
 * that the last save sends, and the list of events grows through the whole test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import SaleProductNoteMenu from './SaleProductNoteMenu.vue'

const NOTE = 'POST api/v2/owner/warehouse/sales-products/note'

it('keeps a typed note until it is saved, then loads the sales again', async () => {
  // The first save is refused with 422 and each later one succeeds, so the same step can be run
  // twice.
  const answer = vi.fn().mockReturnValueOnce({ status: 422 }).mockReturnValue({})
  const sent = fakeService({ [NOTE]: answer })
  const told: string[] = []
  // Listening to all events also proves that nothing else was told, such as a reload after the
  // failed save.
  bus.on('*', (event) => told.push(event))
  const menu = mount(SaleProductNoteMenu, {
    props: { type: 'product_stats', item: { id: 4, note: 'Paid by the employer' } },
    attachTo: document.body,
    global: { stubs: ['router-link'] },
  })
  await menu.get('button').trigger('click')
  await flushPromises()
  const field = document.querySelector<HTMLTextAreaElement>('.v-card textarea')!
  const save = async () => {
    document.querySelector<HTMLElement>('.v-card form')!.dispatchEvent(new Event('submit', { cancelable: true }))
    await flushPromises()
  }
  expect(field.value).toBe('Paid by the employer')
  field.value = ''
  // Setting the value by script fires no event, so Vue would not notice the change without this
  // one.
  field.dispatchEvent(new Event('input'))
  await save()
  expect(told).toEqual(['notifyActionError'])
  expect(menu.get('button').attributes('aria-expanded')).toBe('true')
  // The card is still open after the failure, so the first click closes it and the second opens it
  // again.
  for (const isOpen of ['false', 'true']) {
    await menu.get('button').trigger('click')
    await flushPromises()
    expect(menu.get('button').attributes('aria-expanded')).toBe(isOpen)
  }
  expect(
    document.querySelector<HTMLTextAreaElement>('.v-card textarea')!.value,
    'the text stays when the card is closed and opened again',
  ).toBe('')

  await save()
  // Both attempts send the same body, so the failure changed nothing in what is saved.
  expect(sent.map(({ body }) => body)).toEqual(Array(2).fill({ type: 'product_stats', id: 4, note: null }))
  expect(told).toEqual(['notifyActionError', 'reloadOrdersSales', 'overcome'])
  expect(menu.get('button').attributes('aria-expanded')).toBe('false')
})
