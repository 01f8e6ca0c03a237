import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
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
