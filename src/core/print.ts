import { bridge } from '@/platform/bridge'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'

/**
 * Opens the window for a page that is printed only after a request, by when Safari refuses it. Call this at the press,
 * give the window to `openPrintPage`, and close it when nothing is printed after all. Other browsers need none: it would
 * only cover the screen.
 */
export function openWindowAhead() {
  if (bridge.isNativePlatform || !navigator.vendor.startsWith('Apple')) return null
  const page = window.open('', '_blank')
  if (page) page.document.body.textContent = `${t('print_receipt')}…`
  return page
}

/**
 * Opens a page that prints itself. The browser blocks a new window unless it follows a press at once. `secret` is for
 * codes that open doors: it stands behind "#" in the address, which is never sent to a server.
 */
export function openPrintWindow(
  path: '/print' | '/print/qr-code' | '/print/wordline',
  query: Record<string, string>,
  secret = '',
  ahead: Window | null = null,
) {
  const hash = secret && `#${encodeURIComponent(secret)}`
  const address = `${path}?${new URLSearchParams(query)}${hash}`
  if (ahead && !ahead.closed) ahead.location.replace(address)
  else if (!window.open(address, '_blank'))
    bus.emit('notifyActionWarning', [[t('the_browser_has_blocked_the_print_window')]])
}

/** Prints a receipt. For "client_ticket" give the client's id: it prints the membership that was sold last. */
export const openPrintPage = (
  type: 'order' | 'sale' | 'client_ticket',
  id: number,
  how: { copies?: string; showUserNameOnReceipt?: 'true' | '' } = {},
  ahead?: Window | null,
) => openPrintWindow('/print', { type, id: String(id), ...how }, '', ahead)

interface Table<Row> {
  rows: Row[]
  /** The field of a record and its heading, from left to right. */
  columns: [field: keyof Row, heading: string][]
  /** What stands above the table, a text a line; the first is the title. */
  heading?: string[]
}

const headingCell = 'border: 1px solid black; font-weight: bold; font-size: 0.8em;'
const bodyCell = 'border: 1px solid lightgray; margin-bottom: -1px; font-size: 0.8em;'

/** Opens the system's print dialog with a table. All texts are plain, since a name could hold HTML. */
export function printTable<Row>({ rows, columns, heading = [] }: Table<Row>) {
  const frame = document.createElement('iframe')
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0;'
  document.body.append(frame)
  const paper = frame.contentDocument!
  const element = (name: string, text = '', style = '') =>
    Object.assign(paper.createElement(name), { textContent: text, style })
  const line = (cells: HTMLElement[]) => {
    const row = element('tr')
    row.append(...cells)
    return row
  }

  const table = element('table', '', 'width: 100%; border-collapse: collapse; text-align: left;')
  const head = element('thead') // is repeated on every page
  head.append(line(columns.map(([, text]) => element('th', text, headingCell))))
  table.append(head)
  for (const row of rows)
    table.append(line(columns.map(([field]) => element('td', String(row[field] ?? ''), bodyCell))))

  paper.body.style.fontFamily = 'sans-serif'
  paper.body.append(...heading.map((text, index) => element(index ? 'p' : 'h3', text)), table)

  frame.contentWindow!.addEventListener('afterprint', () => frame.remove())
  frame.contentWindow!.focus()
  frame.contentWindow!.print()
}
