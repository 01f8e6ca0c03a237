/*
 * Checks the page of lock points: who may delete or open one, how an API key is replaced and how
 * fresh the edited settings are. `open` mounts the page with one lock point and returns helpers to
 * confirm dialogs and list the requests. Tests that need another answer later call `fakeService`
 * again after the page has loaded.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import { useRoot } from '@/store'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import LockPointsSettings from './LockPointsSettings.vue'

const point = {
  ...{ id: 3, name: 'Sauna', access_token: { last_used_at: null }, permissions: null, access_modifiers: [] },
  ...{ ticket_unlockables: [], event_unlockables: [], reservable_unlockables: [] },
}
const lists = { available_tickets: [], available_events: [], available_reservables: [], multisport_services: [] }

/**
 * The answer to the key request can be swapped, which one test uses to keep that request pending.
 */
async function open(newKey: Parameters<typeof fakeService>[0][string] = { data: { plain_text_token: '3|secret' } }) {
  const sent = fakeService({
    'GET api/v2/owner/lock-points': { data: { lock_points: [point], ...lists } },
    'DELETE api/v2/owner/lock-points/3': {},
    'PUT api/v2/owner/lock-points/3/api-key': newKey,
  })
  // The page is mounted through a router with a catch-all route, and the first navigation is
  // awaited so that the route is settled before rendering.
  const routes = [{ path: '/:any*', component: LockPointsSettings }]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  const page = mount(RouterView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  // Presses a dialog button by its exact label; a missing one makes the test fail here.
  const confirm = async (name: string) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('.v-dialog button')]
    buttons.find(({ textContent }) => textContent === name)!.click()
    await flushPromises()
  }
  return { page, confirm, calls: () => sent.map(({ call }) => call) }
}

// The page is already open when the flag changes, so the button has to appear without a reload.
it('lets only an operator who works as the owner delete a lock point', async () => {
  const { page, confirm, calls } = await open()
  expect(page.find('[aria-label="Delete"]').exists()).toBe(false)
  useRoot().impersonating = true
  await flushPromises()
  await page.get('[aria-label="Delete"]').trigger('click')
  expect(document.querySelector('.v-dialog')!.textContent).toContain('Sauna')
  await confirm('Confirm removal')
  expect(calls()).toContain('DELETE api/v2/owner/lock-points/3')
})

// The gym's switch restricts staff and not the owner: with 0 the owner's button stays on while the
// manager's is off.
it.each([
  ['owner', 0, undefined],
  ['manager', 1, undefined],
  ['manager', 0, 'true'],
] as const)('lets a %s open doors if the gym allows it to staff (%s): off %s', async (type, allowed, isOff) => {
  // User and gym settings are set before mounting, so the first render already knows them.
  useSession().setUser({ id: 1, account: { type, connectable: {} } } as User)
  useRoot().gymSettings = { lock_points: 1, enable_manager_door_unlock: allowed }
  const { page } = await open()
  expect(page.get('[aria-label="Unlock"]').attributes('aria-disabled')).toBe(isOff)
})

it('replaces a lost key only after a warning, and shows the new one', async () => {
  const { page, confirm, calls } = await open()
  await page.get('[aria-label="Generate a new API key"]').trigger('click')
  expect(document.querySelector('.v-dialog')!.textContent).toContain('opens to nobody')
  // The one request so far is the list itself: until the warning is confirmed, the old key must
  // stay valid.
  expect(calls()).toHaveLength(1)
  await confirm('Confirm')
  expect(document.querySelector('.new-key')!.textContent).toBe('3|secret')
})

it('offers no other new key while one is being made: the first could be taken for the second', async () => {
  // This promise never settles, so the new key stays in the making for the whole test.
  const { page, confirm, calls } = await open(() => new Promise(() => {}))
  const renew = page.get('[aria-label="Generate a new API key"]')
  await renew.trigger('click')
  await confirm('Confirm')
  // Cancelling closes the dialog but doesn't end the request, so the next click meets a renewal
  // that still runs.
  await confirm('Cancel')
  await renew.trigger('click')
  expect(document.querySelector('.v-dialog.v-overlay--active')).toBe(null)
  // The list and a single key request; a second renewal would make it three.
  expect(calls()).toHaveLength(2)
})

it('never shows a lock point as open that was not opened', async () => {
  const { page } = await open()
  // The answer is set after loading, so that just the unlocking fails and not the page.
  fakeService({ 'GET api/v2/owner/lock-points/3/cloud-unlock': { status: 422 } })
  await page.get('[aria-label="Unlock"]').trigger('click')
  await flushPromises()
  expect(page.find('[aria-label="Unlocked"]').exists()).toBe(false)
})

// The dialog must follow the reloaded list and not a copy taken when it was opened.
it('updates the open settings when a reload of the list brings a change', async () => {
  const { page } = await open()
  await page.get('[aria-label="Edit settings"]').trigger('click')
  await flushPromises()
  // Reads the field anew at each call, limited to the active dialog so that a closed one isn't
  // matched.
  const title = () => document.querySelector<HTMLInputElement>('.v-dialog.v-overlay--active [name=name]')!.value
  expect(title()).toBe('Sauna')
  fakeService({ 'GET api/v2/owner/lock-points': { data: { lock_points: [{ ...point, name: 'Spa' }], ...lists } } })
  bus.emit('initItems')
  await flushPromises()
  expect(title()).toBe('Spa')
})

// No reload is announced on the bus here, so opening the settings must itself fetch the list
// again. Otherwise saving could undo a colleague's change with old values.
it('opens the settings with the changes that a colleague has made since the page was loaded', async () => {
  const { page } = await open()
  fakeService({ 'GET api/v2/owner/lock-points': { data: { lock_points: [{ ...point, name: 'Spa' }], ...lists } } })
  await page.get('[aria-label="Edit settings"]').trigger('click')
  await flushPromises()
  expect(document.querySelector<HTMLInputElement>('.v-dialog.v-overlay--active [name=name]')!.value).toBe('Spa')
})
