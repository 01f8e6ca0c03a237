import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import CopyTextHelper from './CopyTextHelper.vue'

const withClipboard = (writeText: (text: string) => Promise<void>) =>
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue({ writeText } as Clipboard)

it('copies the text that is meant to be copied, and shows it for a moment', async () => {
  vi.useFakeTimers()
  const writeText = vi.fn(async () => {})
  withClipboard(writeText)
  const row = mount(CopyTextHelper, { props: { text: 'SK31 1200', textToCopy: 'SK311200' } })
  expect(row.text()).toBe('SK31 1200')

  await row.trigger('click')
  await flushPromises()
  expect(writeText).toHaveBeenCalledWith('SK311200')
  expect(row.classes()).toContain('text-success')
  await vi.advanceTimersByTimeAsync(1200)
  expect(row.classes()).not.toContain('text-success')
})

it('marks nothing as copied that the browser refused', async () => {
  withClipboard(() => Promise.reject(new Error('NotAllowedError')))
  const row = mount(CopyTextHelper, { props: { text: '42' } })
  await row.trigger('click')
  await flushPromises()
  expect(row.classes()).not.toContain('text-success')
})
