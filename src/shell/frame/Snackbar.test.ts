import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { fakeService } from '../../../tests/fakeService'
import { useAction } from '@/core/action'
import { tellChange } from '@/core/changes'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { useSession } from '@/core/session'
import { bus, useBus } from '@/platform/bus'
import { http } from '@/platform/http'
import { cookies, storage } from '@/platform/storage'
import type { User } from '@/store/users'
import Snackbar from './Snackbar.vue'

/** The texts of the strip, without those of its buttons. */
const shown = async () => {
  await nextTick()
  const texts = [...document.querySelectorAll('.snack-message > div')].map(({ textContent }) => textContent)
  return texts.join(' | ').replace(/\s+/g, ' ').trim()
}

const closeAll = () =>
  document.querySelectorAll<HTMLElement>('.snack-message button').forEach((button) => button.click())

it('shows the first message of each field', async () => {
  mount(Snackbar, { attachTo: document.body })

  bus.emit('notifyActionError', { email: ['Taken', 'Too long'], name: ['Missing'] })
  expect(await shown()).toBe('An error occurredTakenMissing')

  bus.emit('notifyActionError', [['Wrong password']])
  expect(await shown()).toBe('An error occurredWrong password')

  closeAll()
  bus.emit('notifyActionError')
  expect(await shown()).toBe('An error occurred, please try again later')
})

const outage = 'We are currently having a problem connecting to our servers'
const doubt = 'It may have gone through all the same. Please check before you try again'

it('never replaces a message by a less important one, and keeps the warning that a sale may have been made until it is closed', async () => {
  vi.useFakeTimers()
  mount(Snackbar, { attachTo: document.body })

  bus.emit('notifyActionSuccess', [['Card loaded']])
  bus.emit('notifyActionError', [[outage], [doubt]])
  bus.emit('notifyActionError', [[outage]]) // the reload fails, too
  const told = `An error occurred${outage}${doubt}`
  expect(await shown()).toBe(told)

  bus.emit('notifyActionWarning', [['Occupied']])
  bus.emit('notifyBeepPerformed', ['Anna Check-in', 'green'])
  bus.emit('notifyBeepPerformed', ['Peter Check-in', 'green'])
  expect(await shown()).toBe(`${told} | Warning!Occupied | Peter Check-in`)

  vi.advanceTimersByTime(60_000)
  expect(await shown()).toBe(told)
  closeAll()
  bus.emit('notifyActionError', [['Not enough credit']])
  bus.emit('notifyActionError', [[outage]])
  expect(await shown()).toBe(`An error occurredNot enough credit | An error occurred${outage}`)
})

it('keeps the notice that a sale went well when a list then fails to load, and removes a failure once a second try went well', async () => {
  const strip = { components: { Snackbar }, setup: useList, template: '<snackbar />' }
  function useList() {
    const list = useLoad(() => http.get('sales'), { onFailure: tellFailure })
    useBus('initItems', list.load)
  }
  const sale = useAction(async (price: number) => {
    await http.post('sales', { price })
    tellChange('created')
  })
  const refusal = { status: 422, data: { errors: { price: ['Too low'] } } }

  fakeService({ 'GET sales': {}, 'POST sales': refusal })
  mount(strip, { attachTo: document.body })
  await sale.run(1)
  expect(await shown()).toBe('An error occurredToo low')

  fakeService({ 'GET sales': { status: 500 }, 'POST sales': {} })
  await sale.run(2)
  await flushPromises()
  const success = `The record was created successfully | An error occurred${outage}`
  expect(await shown()).toBe(`An error occurredToo low | ${success}`) // the failure of another sale stays

  fakeService({ 'GET sales': {}, 'POST sales': {} })
  await sale.run(1)
  await flushPromises()
  expect(await shown()).toBe('The record was created successfully')
  closeAll()
})

it.each([
  [
    'a failure with its reason, on the sign-in page',
    true,
    () => bus.emit('notifyActionError', [['Wrong password']]),
    'An error occurredWrong password',
  ],
  ['a success, on the sign-in page', true, () => bus.emit('notifyActionSuccess', [['Card loaded']]), ''],
  [
    'a failure with its reason, after the sign-in',
    false,
    () => bus.emit('notifyActionError', [['Wrong password']]),
    '',
  ],
  [
    'that a sale may have been made, after the sign-in',
    false,
    () => bus.emit('notifyActionError', [[doubt]]),
    `An error occurred${doubt}`,
  ],
])('keeps a message over a change of page only if it still matters there: %s', async (_, isSignIn, tell, expected) => {
  const former = mount(Snackbar, { attachTo: document.body })
  tell()
  await nextTick()
  former.unmount()
  if (!isSignIn) {
    storage.set('_token.cookieSession', true)
    cookies.set('XSRF-TOKEN', 'x')
    useSession().setUser({ id: 1, name: 'Anna' } as User)
  }
  mount(Snackbar, { attachTo: document.body })
  expect(await shown()).toBe(expected)
  closeAll() // or the next page would show the message, too
})
