import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { bus } from '@/core/bus'
import { useSession } from '@/core/session'
import { cookies, storage } from '@/core/storage'
import type { User } from '@/store/users'
import Snackbar from './Snackbar.vue'

const shown = async () => {
  await nextTick()
  return document.querySelector('.v-snackbar__content')?.textContent?.replace(/\s+/g, ' ').trim()
}

it('tells an outcome with the first message of each entry', async () => {
  mount(Snackbar, { attachTo: document.body })

  bus.emit('notifyActionError', { email: ['Taken', 'Too long'], name: ['Missing'] })
  expect(await shown()).toBe('An error occurred, please try again laterTakenMissing')

  bus.emit('notifyActionError', [['Wrong password']])
  expect(await shown()).toBe('An error occurredWrong password')

  bus.emit('notifyActionError')
  expect(await shown()).toBe('An error occurred, please try again later')

  bus.emit('notifyBeepPerformed', ['Anna Check-in', 'green']) // a failure isn't pushed away
  expect(await shown()).toBe('An error occurred, please try again later')

  bus.emit('notifyActionSuccess', [['Card loaded']])
  expect(await shown()).toBe('The action was successfulCard loaded')
})

it.each([
  ['a reason', true, () => bus.emit('notifyActionError', [['Wrong password']]), 'An error occurredWrong password'],
  ['an outcome', true, () => bus.emit('notifyActionSuccess', [['Card loaded']]), undefined],
  ['what a sign-in has made good', false, () => bus.emit('notifyActionError', [['Wrong password']]), undefined],
])('tells the sign-in page, and no other, %s', async (_, isSignIn, tell, expected) => {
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
})
