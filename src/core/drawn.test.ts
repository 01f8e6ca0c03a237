import { expect, it, vi } from 'vitest'
import { awaitFirstScreen, isDrawn } from './drawn'

it('waits for no frame in a hidden tab, since none comes there', async () => {
  const frames: FrameRequestCallback[] = []
  vi.stubGlobal('requestAnimationFrame', (frame: FrameRequestCallback) => frames.push(frame))
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  awaitFirstScreen()
  await vi.waitFor(() => expect(isDrawn.value).toBe(true))

  hidden.mockReturnValue(false)
  awaitFirstScreen()
  expect(isDrawn.value).toBe(false)
  hidden.mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange')) // somebody goes to another tab
  await vi.waitFor(() => expect(isDrawn.value).toBe(true))
})
