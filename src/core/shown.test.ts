import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { Refusal } from './failures'
import { checkShown } from './shown'

it('stops the first press after a colleague has changed what is on the screen, and lets the second one through', async () => {
  const reload = vi.fn()
  bus.on('initItems', reload)
  let [shown, stored]: (string[] | undefined)[] = [
    ['12.00 €', 'Unpaid'],
    ['12.00 €', 'Unpaid'],
  ]
  const press = () =>
    checkShown(
      () => shown,
      async () => (shown = stored),
    )
  await press()
  expect(reload).not.toHaveBeenCalled()

  stored = ['15.00 €', 'Unpaid']
  await expect(press()).rejects.toThrow(/confirm again: 15.00 €$/)
  expect(reload).toHaveBeenCalledOnce()
  await press()
  stored = [...stored].reverse() // the same in another order
  await press()
  stored = []
  await expect(press()).rejects.toThrow(/confirm again: None$/)

  stored = undefined
  await expect(press()).rejects.toThrow(Refusal)
})
