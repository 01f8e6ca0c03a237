import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { useCamera } from './useCamera'

it.each([
  ['when its screen closes', true],
  ['that opens only after its screen has closed', false],
])('turns the camera off %s', async (_, isReady) => {
  const stop = vi.fn()
  const stream = { getTracks: () => [{ stop }], getVideoTracks: () => [] }
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: async () => stream, enumerateDevices: async () => [] } })
  const screen = mount({ setup: () => void useCamera(), render: () => null })
  if (isReady) await flushPromises()
  expect(stop).not.toHaveBeenCalled()
  screen.unmount()
  await flushPromises()
  expect(stop).toHaveBeenCalledOnce()
})

it.each([
  ['opens the camera that was chosen', ['front', 'back'], 'back'],
  ['opens another camera when the chosen one is gone', ['front'], 'front'],
])('%s', async (_, present, opened) => {
  storage.set('preferredCameraScanner', 'back')
  vi.stubGlobal('navigator', {
    mediaDevices: {
      async getUserMedia({ video }: { video: true | { deviceId: { exact?: string } } }) {
        const exact = video === true ? undefined : video.deviceId.exact
        if (exact && !present.includes(exact)) throw new DOMException('', 'OverconstrainedError')
        const track = { stop() {}, getSettings: () => ({ deviceId: exact ?? present[0] }) }
        return { getTracks: () => [track], getVideoTracks: () => [track] }
      },
      enumerateDevices: async () => [],
    },
  })
  let camera!: ReturnType<typeof useCamera>
  mount({ setup: () => void (camera = useCamera()), render: () => null })
  await flushPromises()
  expect([camera.current.value, camera.failed.value]).toEqual([opened, false])
})
