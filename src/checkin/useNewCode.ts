import { useScanner } from '@/shell/scanner/useScanner'
import { checkInHolder } from './scannedCheckIn'

interface Options {
  isOn?: () => boolean
  /** Whether the code is on a card of the very person who is being edited: it then checks nobody in. */
  isOwn?: (code: string) => boolean
  /**
   * What the field holds. An empty field takes a code before the service has looked it up, so that nobody has to wait.
   */
  held?: () => unknown
}

/**
 * Takes codes that belong to nobody yet, such as a new card's or a product's, wherever the focus is, while `isOn`. The
 * card of a member who comes meanwhile checks that member in, and changes nothing here. A later code replaces an
 * earlier one once the service has said that it is nobody's.
 */
export function useNewCode(take: (code: string) => void, { isOn, isOwn = () => false, held }: Options = {}) {
  let newest = 0
  let taken = 0
  function takeNow(code: string, scan: number) {
    if (scan <= taken) return
    taken = scan
    take(code)
  }
  useScanner(async (code) => {
    const scan = ++newest
    const isFirst = held && !held()
    if (isFirst) takeNow(code, scan)
    const isMembers = !isOwn(code) && (await checkInHolder(code))
    if (isMembers === false) takeNow(code, scan)
    else if (isMembers && isFirst && held() === code) take('')
  }, isOn)
}
