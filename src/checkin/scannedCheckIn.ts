import { computed, ref } from 'vue'
import { nextInout } from '@/core/beeps'
import { tellFailure } from '@/core/failures'
import { isAtWork } from '@/core/unsaved'
import { bus } from '@/platform/bus'
import { isOutage, isRefusal } from '@/platform/http'
import { storage } from '@/platform/storage'
import { t } from '@/platform/texts'
import { useBeeps } from '@/store/beeps'
import { useClients } from '@/store/clients'
import { useProducts } from '@/store/products'
import { readCard } from './readCard'

const underway = ref(0)
/** Whether a scanned card is being checked in. The next card can be scanned meanwhile. */
export const isCheckingIn = computed(() => underway.value > 0)

/** Says that a scan can't be used now: the open work has to be finished first. */
export const refuseScan = (name?: string) =>
  bus.emit('notifyActionWarning', [[[name, t('finish_this_then_scan_again')].filter(Boolean).join(': ')]])

async function ask(code: string) {
  try {
    const { client, beeps } = (await useClients().checkClientExistenceForUuid([code])).data
    if (isAtWork()) refuseScan(client.user.name)
    else bus.emit('manualBeepClient', [client.id, client.user.name, nextInout(beeps)])
  } catch (error) {
    if (!isRefusal(error)) return tellFailure(error)
    await readCard(code, 'manual') // nobody has this card: after this request, the service tells the desk so
  }
}

/**
 * Checks in the holder of a scanned card. If the device is set to ask first, this opens the dialog for a check-in by
 * hand instead, unless `canAsk` is false.
 */
export async function checkInScanned(code: string, canAsk = true) {
  const product = useProducts().globalProducts.find(({ identification }) => identification === code)
  if (product) return bus.emit('notifyActionWarning', [[`${product.name}: ${t('this_is_a_product')}`]])
  const store = useBeeps()
  store.eanCardScanned = true
  store.scannedCodes = [code, ...store.scannedCodes].slice(0, 9)
  underway.value++
  await (canAsk && storage.get('barcodeScanAutoBeep') === 'manual' ? ask(code) : readCard(code, 'manual'))
  underway.value--
}

/**
 * For a scan that may be something new, such as a client's first card or a product's barcode. If it is a member's card,
 * the member is checked in, whatever is open. Resolves with whether it was a member's card. In an outage that can't be
 * known: then this reports the failure, and resolves with undefined.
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

/**
 * Where products are scanned, for a code that is none of them: checks a member in, or says that there is no such
 * product. While the products still load, it says that they do.
 */
export async function tellUnknown(code: string, areLoaded = true) {
  if ((await checkInHolder(code)) !== false) return
  if (areLoaded) bus.emit('notifyActionError', [[t('unable_to_find_a_product')]])
  else bus.emit('notifyActionWarning', [[t('loading_dots')]])
}
