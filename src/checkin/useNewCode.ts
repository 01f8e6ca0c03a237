import { checkInHolder } from './scannedCheckIn'
import { useScanner } from '@/shell/scanner/useScanner'

interface Options {
  isOn?: () => boolean
  /** The code is on a card of the person concerned. */
  isOwn?: (code: string) => boolean
}

/**
 * Takes codes that belong to nobody yet, as a new card's or a product's, wherever the focus is while `isOn`. The card of a
 * member who comes meanwhile checks that member in, and changes nothing here. Of two codes the later one holds.
 */
export function useNewCode(take: (code: string) => void, { isOn, isOwn = () => false }: Options = {}) {
  let newest = 0
  let taken = 0
  useScanner(async (code) => {
    const mine = ++newest
    if (!isOwn(code) && (await checkInHolder(code))) return
    if (mine < taken) return
    taken = mine
    take(code)
  }, isOn)
}
