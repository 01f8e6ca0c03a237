import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { http } from '@/platform/http'
import { fakeService } from '../../tests/fakeService'
import { isRepeated, useAction } from './action'

it('counts a double click once, also when the request was done in between', async () => {
  const act = vi.fn(async () => {})
  const action = useAction(act)
  const button = mount(() => h('button', { onClick: () => action.run() }), { attachTo: document.body })
  const click = async (detail: number) => {
    button.element.dispatchEvent(new MouseEvent('click', { detail, bubbles: true }))
    await flushPromises()
    return act.mock.calls.length
  }
  expect([await click(1), await click(2), await click(1), await click(0)]).toEqual([1, 1, 2, 3])
})

it('counts each quick click where several are meant, but none right after a failure', async () => {
  const act = vi.fn(async () => {})
  const action = useAction(act, () => {}, { repeats: true })
  const button = mount(() => h('button', { onClick: () => action.run() }), { attachTo: document.body })
  const click = async (detail: number) => {
    button.element.dispatchEvent(new MouseEvent('click', { detail, bubbles: true }))
    await flushPromises()
    return act.mock.calls.length
  }
  expect([await click(1), await click(2)]).toEqual([1, 2])
  act.mockRejectedValueOnce(new Error('The price has changed'))
  expect([await click(3), await click(4), await click(1), await click(2)]).toEqual([3, 3, 4, 5])
})

it('counts a held key once, and stays busy after a lost answer until people can read the notice', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  fakeService({ 'POST sale': 'silence' })
  const act = vi.fn(async () => {})
  const [quick, lost] = [useAction(act), useAction(() => act().then(() => http.post('sale')))]
  const button = mount(() => h('button', { onClick: () => quick.run() }), { attachTo: document.body })
  for (const repeat of [false, true, true]) {
    window.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', repeat }))
    button.element.click()
    await flushPromises()
  }
  expect(act).toHaveBeenCalledTimes(1)
  window.dispatchEvent(new KeyboardEvent('keydown', { key: 'PageDown', repeat: true }))
  expect(isRepeated(new MouseEvent('click')), 'a file that arrives while somebody scrolls').toBe(false)
  await vi.advanceTimersByTimeAsync(0)

  expect([await lost.run(), lost.running, await lost.run()]).toEqual([false, true, false])
  await vi.advanceTimersByTimeAsync(2000)
  expect(lost.running).toBe(false)
  await lost.run()
  expect(act).toHaveBeenCalledTimes(3)
})

it('takes a tap of an iPad for the second one only after one that clicked, and not after one that stopped a list', () => {
  const press = (pointerType: string) => window.dispatchEvent(new PointerEvent('pointerdown', { pointerType }))
  const tap = () => {
    const click = new MouseEvent('click', { detail: 1 })
    press('touch')
    document.body.dispatchEvent(click)
    return isRepeated(click)
  }
  press('touch')
  expect([tap(), tap()]).toEqual([false, true])
  press('mouse') // the next test begins anew
})
