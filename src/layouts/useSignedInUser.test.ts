/*
 * Checks two rules of useSignedInUser against a faked service: a sign-in under way keeps other
 * fetches of the user from starting, and a 401 ends the session only where the frame wants that.
 * Both mount the composable in an empty component, because it needs a router and a component's
 * lifetime.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '../../tests/fakeService'
import { backup } from '@/core/database'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import { useBackup } from '@/store/backup'
import { useSignedInUser } from './useSignedInUser'

it('does not ask who is signed in while a sign-in is under way', async () => {
  vi.spyOn(backup, 'setAll').mockResolvedValue()
  const user = { id: 1, account: { type: 'manager' } }
  // Replaced once the login request is sent; calling it then lets that request succeed.
  let signIn = () => {}
  const sent = fakeService({
    'GET api/v2/user': { data: { user } },
    'POST api/v2/login': () => new Promise((resolve) => (signIn = () => resolve({ data: { token: 'x' } }))),
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  const frame = { setup: () => useSignedInUser({ leadsToOfflineCopy: false }), render: () => null }
  mount(frame, { global: { plugins: [router] } })
  await flushPromises()
  // Leaves out what the frame fetched when it was mounted.
  const before = sent.length

  const signingIn = useSession().signIn('kavoroLocal', { email: 'a', password: 'b' })
  await flushPromises()
  // Comes while the session is busy, so it must send nothing. The single user request expected
  // below belongs to the sign-in itself.
  bus.emit('fetchLoggedUser')
  await flushPromises()
  signIn()
  await signingIn
  expect(sent.slice(before).map(({ call }) => call)).toEqual(['POST api/v2/login', 'GET api/v2/user'])
})

it.each([
  [true, 1],
  [false, 0],
])('signs out when the service knows nobody any more, if the frame wants it (%s)', async (signsOut, times) => {
  fakeService({ 'GET api/v2/user': { status: 401 } })
  const onSignOut = vi.fn()
  bus.on('logoutFromApplication', onSignOut)
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })
  const frame = { setup: () => useSignedInUser({ leadsToOfflineCopy: false, signsOut }), render: () => null }
  mount(frame, { global: { plugins: [router] } })
  await flushPromises()
  expect(onSignOut).toHaveBeenCalledTimes(times)
  // The status is recorded in both cases, whether or not anybody is signed out.
  expect(useBackup().serverStatus).toBe(401)
})
