import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { FRAME_ID, heightCode, RESIZE } from './embedding'
import ReservationSystemEmbedDialog from './ReservationSystemEmbedDialog.vue'

/** The test DOM loads no pages into frames. */
const loaded = {} as Window
beforeEach(() => void vi.spyOn(HTMLIFrameElement.prototype, 'contentWindow', 'get').mockReturnValue(loaded))

const resize = (height: number, source: Window, type = RESIZE) =>
  window.dispatchEvent(new MessageEvent('message', { data: { type, height }, source }))

/** Only the booking page itself may say how high its frame is. */
async function expectToFollow(frame: HTMLIFrameElement) {
  resize(700, loaded, 'another')
  resize(800, window)
  await flushPromises()
  expect(frame.style.height).toBe('')
  resize(900, loaded)
  await flushPromises()
  expect(frame.style.height).toBe('900px')
}

it('shows the code and the page as they were chosen', async () => {
  useRoot().myGym = { uuid: 'abc', slug: 'iron-vole' } as Gym
  const dialog = mount(ReservationSystemEmbedDialog, { props: { modelValue: true }, attachTo: document.body })
  await flushPromises()
  const text = () => document.querySelector('.v-dialog')!.textContent
  const frame = document.querySelector<HTMLIFrameElement>('.v-dialog iframe')!
  expect(frame.src).toMatch(/\/embed\/booking\/abc\?hideDefaultHeader=0&preferredType=0$/)
  expect(text()).toContain(`src="${frame.src}"></iframe>`)

  document.querySelector<HTMLInputElement>('.v-dialog input[type=checkbox]')!.click()
  await flushPromises()
  expect(frame.src).toContain('hideDefaultHeader=1')
  expect(text()).toContain(`src="${frame.src}"></iframe>`)
  expect(text()).toContain('/gym/iron-vole/booking?hideDefaultHeader=1&preferredType=0')

  await expectToFollow(frame)
  await dialog.setProps({ modelValue: false })
  resize(1200, loaded)
  await flushPromises()
  expect(frame.style.height).toBe('900px')
})

it('gives gyms a script that makes the frame as high as its page', async () => {
  document.body.innerHTML = `<iframe id="${FRAME_ID}"></iframe>`
  window.eval(heightCode.replace(/<\/?script>/g, ''))
  await expectToFollow(document.querySelector('iframe')!)
})
