/*
 * Checks which permissions and choices the lock point dialog shows and what it sends on saving.
 * The helpers search the whole document, as the dialog is rendered outside the mounted component.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { LockPoint } from '@/store/lock-points'
import { fakeService } from '../../../tests/fakeService'
import LockPointDialog from './LockPointDialog.vue'

const SAVE = 'POST api/v2/owner/lock-points/3/permissions'
/**
 * Has a choice under memberships and a service for MultiSport, so that a loss of either on saving
 * would show.
 */
const stored = {
  name: 'Sauna',
  inout: 'in',
  permissions: ['tickets', 'multisport'],
  ticket_unlockables: [4],
  event_unlockables: [],
  reservable_unlockables: [],
  default_multisport_service: 'pool',
  relay_milliseconds: 1234,
} satisfies Partial<LockPoint>

const panels = () => [...document.querySelectorAll('.v-expansion-panel-title')].map(({ textContent }) => textContent)
/**
 * Matches the full text, so a missing or renamed chip makes the test fail at the click.
 */
const press = async (text: string, of = '.v-chip') => {
  const found = [...document.querySelectorAll<HTMLElement>(`.v-dialog ${of}`)].find((one) => one.textContent === text)
  found!.click()
  await flushPromises()
}

async function open(point: object) {
  const sent = fakeService({ [SAVE]: {} })
  const choices = { tickets: [{ id: 4, name: 'Annual' }], events: [], reservations: [] }
  mount(LockPointDialog, {
    props: { modelValue: true, point: { id: 3, ...point } as LockPoint, choices, multisportServices: [] },
    attachTo: document.body,
  })
  await flushPromises()
  return sent
}

// Both chips were on, so pressing them empties the permissions, yet the membership, service and
// 1234 milliseconds must be sent back as they were.
it('keeps what belongs to a permission that is taken away, and a duration that is not offered', async () => {
  const sent = await open(stored)
  await press('Memberships')
  await press('MultiSport')
  await press('Save', 'button')
  expect(sent[0]!.body).toEqual({ ...stored, permissions: [] })
})

// Null permissions show no panels. Choosing one permission brings up the three panels together,
// and the count of 1 comes from the stored membership.
it('narrows what a lock point opens for once it has permissions', async () => {
  await open({ ...stored, permissions: null })
  expect(panels()).toEqual([])
  await press('Events')
  expect(panels()).toEqual(['Memberships (1)', 'Events (0)', 'Reservations (0)'])
})
