/*
 * Feeds the bell with notifications from a fake service and from the bus, and reads the list that
 * it opens in the document. The first test covers order, duplicates, resolving and opening; the
 * second covers a long list.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { fakeService } from '@/../tests/fakeService'
import { bus } from '@/platform/bus'
import NotificationsWrapper from './NotificationsWrapper.vue'

const notification = (id: number, title: string, created_at: string, link: string | null = null) => ({
  ...{ id, title, created_at, link },
  ...{ body: '', class: 'fa fa-star', color: null, isRead: false, type: 'UserNotification' },
})

const lines = () => [...document.querySelectorAll<HTMLElement>('.v-menu .v-list-item')]
const titles = () => lines().map((line) => line.querySelector('.v-list-item-title')!.textContent)

it('shows pushes at their place, opens check-ins, and forgets what is resolved', async () => {
  const sent = fakeService({
    'GET api/v2/notifications': {
      data: {
        notifications: [
          notification(1, 'Morning', '2026-05-04 08:00:00'),
          notification(2, 'Noon', '2026-05-04 12:00:00'),
        ],
      },
    },
    'POST api/v2/notifications/1/read': {},
    'POST api/v2/notifications/2/read': { status: 422 },
    'POST api/v2/notifications/3/read': { status: 503 },
  })
  const opened = vi.fn()
  bus.on('showBeepDialog', opened)
  const bell = mount(NotificationsWrapper, { attachTo: document.body })
  await flushPromises()
  await bell.find('button').trigger('click')

  // Its time lies between the two others, and its link carries the number that the dialog must
  // get.
  const ten = notification(3, 'Ten', '2026-05-04 10:00:00', '/?a=1&pip=77')
  bus.emit('notification:UserNotification', ten)
  bus.emit('notification:UserNotification', ten)
  await flushPromises()
  // The newest stands first, and the push that came twice with the same id is shown and counted
  // once.
  expect(titles()).toEqual(['Noon', 'Ten', 'Morning'])
  expect(bell.find('.corner-count').text()).toBe('3')

  // `lines` returns an array made before the first click, so a line that vanishes doesn't make the
  // loop skip another.
  for (const line of lines()) line.querySelector('button')!.click()
  await flushPromises()
  // Only the first was accepted by the service; those answered with 422 and 503 stay in the list.
  expect(titles()).toEqual(['Noon', 'Ten'])
  // One request for the list and one for each of the three buttons.
  expect(sent).toHaveLength(4)
  // The button lies inside the line, but pressing it must not open what the line links to.
  expect(opened).not.toHaveBeenCalled()

  for (const line of lines()) line.click()
  // "Noon" has no link and opens nothing; "Ten" hands over 77 from its link, as a number.
  expect(opened.mock.calls).toEqual([[77]])
})

it('counts hundreds, but draws only as many as somebody looks at', async () => {
  const notifications = Array.from({ length: 300 }, (_, id) => notification(id, `No ${id}`, '2026-05-04 08:00:00'))
  fakeService({ 'GET api/v2/notifications': { data: { notifications } } })
  const bell = mount(NotificationsWrapper, { attachTo: document.body })
  await flushPromises()
  await bell.find('button').trigger('click')
  await flushPromises()
  expect(bell.find('.corner-count').text()).toBe('300')
  expect(titles()[0]).toBe('No 0')
  // The count comes from all 300, while the document holds fewer than fifty lines.
  expect(titles().length).toBeLessThan(50)
})
