/*
 * Checks whether the desk's scanner field takes the focus when it is mounted. A field whose Enter
 * key is marked as a search keeps it; another field loses it.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import LoadBarcodeCardWrapper from './LoadBarcodeCardWrapper.vue'

it.each([
  ['leaves the focus to whoever searches already', 'search', false],
  ['takes the focus from any other field', 'next', true],
])('the desk %s', async (_, enterkeyhint, takesIt) => {
  vi.useFakeTimers()
  document.body.innerHTML = `<input enterkeyhint="${enterkeyhint}">`
  document.querySelector('input')!.focus()
  const desk = mount(LoadBarcodeCardWrapper, { props: { loadAction: 'make_beep' }, attachTo: document.body })
  // The focus may move only after a delay, so the clock is advanced before looking.
  await vi.advanceTimersByTimeAsync(100)
  expect(document.activeElement === desk.get('.scanner-target').element).toBe(takesIt)
  desk.unmount()
})
