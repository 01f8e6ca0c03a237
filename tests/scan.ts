import type { CDPSession, Page } from '@playwright/test'

const named: Record<string, { windowsVirtualKeyCode: number; text?: string }> = {
  Enter: { windowsVirtualKeyCode: 13, text: '\r' },
  Tab: { windowsVirtualKeyCode: 9 },
  Shift: { windowsVirtualKeyCode: 16 },
}
const keyOf = (key: string) => ({ key, ...(named[key] ?? { windowsVirtualKeyCode: key.charCodeAt(0), text: key }) })

/** Each page keeps its session: when one ends, a page that the test has set offline is online again. */
const sessions = new WeakMap<Page, Promise<CDPSession>>()

/** Types as the desk's scanner does: faster than any hand, with Shift for capitals, and Enter or Tab at the end. */
export async function scan(page: Page, code: string, ends = ['Enter']) {
  if (!sessions.has(page)) sessions.set(page, page.context().newCDPSession(page))
  const session = (await sessions.get(page))!
  const keys = [...code].flatMap((key) => (/[A-Z]/.test(key) ? ['Shift', key] : [key]))
  await Promise.all(
    [...keys, ...ends]
      .map(keyOf)
      .flatMap((key) => [
        session.send('Input.dispatchKeyEvent', { type: 'keyDown', ...key }),
        session.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key }),
      ]),
  )
}
