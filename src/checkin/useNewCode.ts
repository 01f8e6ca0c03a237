import { useScanner } from '@/shell/scanner/useScanner'
import { checkInHolder } from './scannedCheckIn'

interface Options {
  isOn?: () => boolean
  /** The code is on a card of the person concerned. */
  isOwn?: (code: string) => boolean
  /** What stands there. The first code does so at once: nobody can save without it. */
  held?: () => unknown
}

/**
 * Takes codes that belong to nobody yet, as a new card's or a product's, wherever the focus is while `isOn`. The card of a
 * member who comes meanwhile checks that member in, and changes nothing here. Of two codes the later one holds, once it is
 * known to be nobody's.
 */
export function useNewCode(take: (code: string) => void, { isOn, isOwn = () => false, held }: Options = {}) {
  let newest = 0
  let taken = 0
  function takeNow(code: string, mine: number) {
    if (mine <= taken) return
    taken = mine
    take(code)
  }
  useScanner(async (code) => {
    const mine = ++newest
    const isFirst = held && !held()
    if (isFirst) takeNow(code, mine)
    const isMembers = !isOwn(code) && (await checkInHolder(code))
    if (isMembers === false) takeNow(code, mine)
    else if (isMembers && isFirst && held() === code) take('')
  }, isOn)
}
