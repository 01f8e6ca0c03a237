/*
 * Checks that the button for activating a court acts on the court's current state and not on the
 * one that was shown when the page was opened.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Reservable, ReservablesSetup } from '@/store/reservables'
import { fakeService } from '../../../tests/fakeService'
import ReservableActions from './ReservableActions.vue'

const SWITCH = 'POST api/v2/manager/reservables/1/public/switch'
const court = (isPublic: number) => ({ id: 1, name: 'Squash', public: isPublic }) as Reservable

it.each([
  ['activates a court', 0, [SWITCH]],
  ['leaves alone a court that another owner has activated since', 1, []],
])('%s', async (_, isPublicNow, calls) => {
  const sent = fakeService({ [SWITCH]: {} })
  // `renew` stands for loading the court again and may already change it. It uses `page` before
  // its declaration, which works because it runs only after the click.
  const renew = async (): Promise<void> => page.setProps({ reservable: court(isPublicNow) })
  const page = mount(ReservableActions, {
    props: {
      reservable: court(0),
      setup: {} as ReservablesSetup,
      source: { load: () => {}, renew, loading: false },
      scheduling: false,
    },
  })
  await page.get('button').trigger('click')
  await flushPromises()
  // Other requests are filtered out, so only the number of switches counts: one if the court is
  // still inactive, none if it has become active meanwhile.
  expect(sent.map(({ call }) => call).filter((call) => call === SWITCH)).toEqual(calls)
})
