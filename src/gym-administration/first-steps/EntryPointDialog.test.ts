import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeService } from '../../../tests/fakeService'
import { config } from '@/platform/config'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import EntryPointDialog from './EntryPointDialog.vue'
import type { Place } from './map/place'

const gym = { id: 1, locale: 'cs', lat: '49.2', lng: '' } as Gym
const saveButton = () =>
  [...document.querySelectorAll<HTMLButtonElement>('.v-dialog button')].find(
    ({ textContent }) => textContent === 'Save',
  )!

/** A maps service that reports a centre as soon as it is drawn. */
class FakeMap {
  static shown: FakeMap
  report = () => {}
  centre: Place
  constructor(
    public element: HTMLElement,
    { center }: { center: Place },
  ) {
    this.centre = center
    FakeMap.shown = this
  }
  addListener(_: string, run: () => void) {
    this.report = run
    queueMicrotask(run)
  }
  getCenter = () => ({ toJSON: () => this.centre })
  setCenter = (centre: Place) => void (this.centre = centre)
}

beforeEach(() => {
  vi.stubGlobal('google', { maps: { Map: FakeMap } })
  config.maps_key = 'key'
  return () => void (config.maps_key = '')
})

it('saves only where a person has put the pin, whatever is fetched meanwhile', async () => {
  const sent = fakeService({ 'PUT api/v2/owner/gym/coordinates': {} })
  useRoot().myGym = gym
  const dialog = mount(EntryPointDialog, { props: { modelValue: true, item: gym }, attachTo: document.body })
  await flushPromises()
  const map = FakeMap.shown
  expect(map.centre).toEqual({ lat: 50.075538, lng: 14.4378 })
  expect(saveButton().disabled).toBe(true)

  map.element.dispatchEvent(new Event('pointerdown'))
  map.centre = { lat: 49.19, lng: 16.61 }
  map.report()
  const fetched = { ...gym, lat: 48, lng: 17 }
  useRoot().myGym = fetched
  await dialog.setProps({ item: fetched })
  expect(map.centre).toEqual({ lat: 49.19, lng: 16.61 })

  saveButton().click()
  await flushPromises()
  expect(sent.map(({ body }) => body)).toEqual([{ lat: 49.19, lng: 16.61 }])
  expect(dialog.emitted('update:modelValue')).toEqual([[false]])
})
