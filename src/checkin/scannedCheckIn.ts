import { computed, ref } from 'vue'
import { nextInout } from '@/core/beeps'
import { bus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { isOutage, isRefusal } from '@/core/http'
import { storage } from '@/core/storage'
import { t } from '@/core/texts'
import { useRoot } from '@/store'
import { useBeeps } from '@/store/beeps'
import { useClients } from '@/store/clients'
import { useProducts } from '@/store/products'
import { readCard } from './readCard'

const underway = ref(0)
/** A scanned card waits for the service. The next one doesn't wait for it. */
export const isCheckingIn = computed(() => underway.value > 0)

/** For a scan that can't be taken now. */
export const refuseScan = (name?: string) =>
  bus.emit('notifyActionWarning', [[[name, t('finish_this_then_scan_again')].filter(Boolean).join(': ')]])

/** Somebody works in a dialog: another one that opens by itself would get what is typed and pressed there. */
export const isAtWork = () => document.querySelector('.v-dialog.v-overlay--active:not(.v-bottom-sheet)') !== null

async function ask(code: string) {
  try {
    const { client, beeps } = (await useClients().checkClientExistenceForUuid([code])).data
    if (isAtWork()) refuseScan(client.user.name)
    else bus.emit('manualBeepClient', [client.id, client.user.name, nextInout(beeps)])
  } catch (error) {
    if (!isRefusal(error)) return tellFailure(error)
    await readCard(code, 'manual') // nobody has the code: the service tells the reader's way
  }
}

/** That a card is unknown is pushed. While no pushes come, its scan would seem to be lost. */
async function tellUnpushed(code: string) {
  if (useRoot().hearsPushes) return
  const isUnknown = await useClients()
    .checkClientExistenceForUuid([code])
    .then(() => false, isRefusal)
  if (isUnknown) bus.emit('notifyActionDefault', t('this_card_is_not_linked_to_a_client'))
}

/** Checks in whoever has a scanned code; or asks first, with the dialog for a check-in by hand, if the device wants it. */
export async function checkInScanned(code: string, canAsk = true) {
  const product = useProducts().globalProducts.find(({ identification }) => identification === code)
  if (product) return bus.emit('notifyActionWarning', [[`${product.name}: ${t('this_is_a_product')}`]])
  const store = useBeeps()
  store.eanCardScanned = true
  store.scannedCodes = [code, ...store.scannedCodes].slice(0, 9)
  underway.value++
  await (canAsk && storage.get('barcodeScanAutoBeep') === 'manual' ? ask(code) : readCard(code, 'manual'))
  underway.value--
  tellUnpushed(code)
}

/**
 * For a scan that can mean something else, as a card or barcode that is new: a member's is their check-in, whatever is
 * open. Resolves with whether it was one, however late that is known. An outage is told, and nobody knows.
 */
export async function checkInHolder(code: string): Promise<boolean | undefined> {
  try {
    await useClients().checkClientExistenceForUuid([code])
  } catch (error) {
    if (!isOutage(error)) return false
    return void tellFailure(error)
  }
  checkInScanned(code)
  return true
}

/** Where products are scanned: a code that is none of them is a member's card, or unknown once they are there. */
export async function tellUnknown(code: string, areLoaded = true) {
  if ((await checkInHolder(code)) !== false) return
  if (areLoaded) bus.emit('notifyActionError', [[t('unable_to_find_a_product')]])
  else bus.emit('notifyActionWarning', [[t('loading_dots')]])
}
