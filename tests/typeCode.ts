import { flushPromises } from '@vue/test-utils'

/** Types as the desk's scanner does, in the test DOM. However busy the machine is, the keys come in a scanner's rhythm. */
export async function typeCode(code: string, ends = ['Enter']) {
  const keys = [...code, ...ends]
  const start = performance.now() - keys.length
  for (const [index, key] of keys.entries()) {
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
    document.activeElement!.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: start + index }))
  }
  await flushPromises()
}
