import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { bus } from '@/core/bus'
import { useSession } from '@/core/session'
import { cookies, storage } from '@/core/storage'
import type { User } from '@/store/users'
import Snackbar from './Snackbar.vue'

/** What the strip says, but for the buttons that close it. */
const shown = async () => {
  await nextTick()
  const texts = [...document.querySelectorAll('.snack-message > div')].map(({ textContent }) => textContent)
  return texts.join(' | ').replace(/\s+/g, ' ').trim()
}

const closeAll = () =>
  document.querySelectorAll<HTMLElement>('.snack-message button').forEach((button) => button.click())

it('tells an outcome with the first message of each entry', async () => {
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

it('hides no message behind a lighter one, and keeps a doubt until somebody closes it', async () => {
  vi.useFakeTimers()
  mount(Snackbar, { attachTo: document.body })

  bus.emit('notifyActionSuccess', [['Card loaded']])
  bus.emit('notifyActionError', [[outage], [doubt]])
  bus.emit('notifyActionError', [[outage]]) // of the reload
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

it.each([
  ['a reason', true, () => bus.emit('notifyActionError', [['Wrong password']]), 'An error occurredWrong password'],
  ['an outcome', true, () => bus.emit('notifyActionSuccess', [['Card loaded']]), ''],
  ['what a sign-in has made good', false, () => bus.emit('notifyActionError', [['Wrong password']]), ''],
  ['a doubt', false, () => bus.emit('notifyActionError', [[doubt]]), `An error occurred${doubt}`],
])('tells the next page, if it should: %s', async (_, isSignIn, tell, expected) => {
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
  closeAll() // the next test has a page of its own
})
