import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { Refusal, tellFailure } from '@/core/failures'
import { formatMoney } from '@/core/formats'
import { useLoad } from '@/core/load'
import { checkShown } from '@/core/shown'
import { totalOf } from '@/core/sums'
import { t } from '@/platform/texts'
import type { SaleItem } from '@/store/client-tickets'
import { useProducts, type Product } from '@/store/products'
import { addProduct, isSameBill, takeOver } from '../picker/lines'
import { refusesTotal, useTerminal } from '../terminals/useTerminal'
import { isOnce, loadAccount, type Opening } from './account'
import { useInstalment } from './useInstalment'
import { usualMethod } from './usualMethod'

/** One opening of the sale dialog: what is sold or written on an account, and how it is paid. */
export function useSale(opening: Opening, close: () => void) {
  const { type } = opening
  const products = useProducts()

  const lines = ref<SaleItem[]>(opening.typed ?? [])
  /** The lines with which a new sale began. */
  const initialLines = shallowRef<SaleItem[]>([])
  const instalment = useInstalment(opening, lines)
  const payment = reactive({
    method: usualMethod(type),
    /** The membership whose credit pays; -1 is none. */
    ticketId: -1,
    /** Kept out of the sales records. */
    isHidden: false,
    /** "YYYY-MM-DD" and "HH:mm"; `null` is now. */
    date: null as string | null,
    time: null as string | null,
  })

  const account = useLoad(() => loadAccount(opening), {
    onFailure(error) {
      if (account.data) return // the press that loads it again tells it
      tellFailure(error)
      if (!opening.typed) close()
    },
  })
  const hasChanged = ref(false)
  /**
   * The lines that were sent last. They may have been saved although no answer came: then it was no other desk that
   * changed the account.
   */
  let sentLines: SaleItem[] | undefined
  watch(
    () => account.data,
    (loaded, former) => {
      if (!loaded) return
      if (former) {
        const known = sentLines && isSameBill(sentLines, loaded.lines) ? sentLines : former.lines
        // The membership that was to pay can have been deleted meanwhile, or handed over to somebody else.
        const hasPayer = payment.ticketId < 0 || loaded.creditTickets.some(({ id }) => id === payment.ticketId)
        if (!hasPayer) payment.ticketId = -1
        hasChanged.value = !hasPayer || !isSameBill(known, loaded.lines)
        lines.value = takeOver(lines.value, known, loaded.lines)
        return
      }
      lines.value = opening.typed ? takeOver(lines.value, [], loaded.lines) : loaded.lines
      payment.method = usualMethod(type, loaded.method)
      payment.ticketId = loaded.ticketId ?? -1
    },
    { flush: 'sync' },
  )
  /** The membership that pays has too little credit. */
  const isShort = computed(() => {
    const ticket = account.data?.creditTickets.find(({ id }) => id === payment.ticketId)
    return paysByCredit.value && Number(ticket?.credit ?? 0) < total.value
  })
  /** The credit may have been spent meanwhile. Staff are told so once, and may then sell all the same. */
  async function checkCredit() {
    const wasShort = isShort.value
    await account.renew()
    if (isShort.value && !wasShort) throw new Refusal(t('a_client_does_not_have_enough_credit'))
  }
  /**
   * Loads again what may have changed since. All lines of an account are saved together, so that what another desk has
   * added meanwhile would be lost.
   */
  async function isCurrent() {
    if (instalment.line.value) await checkShown(() => [formatMoney(total.value)], instalment.renew)
    if (isOnce(type)) {
      if (!paysByCredit.value) return true
      await checkCredit()
      return !hasChanged.value
    }
    await account.renew()
    if (hasChanged.value) return false
    sentLines = lines.value
    return true
  }

  const isLoaded = computed(() => Boolean(account.data) && products.lastSynchronizedProducts !== null)
  function addOpeningProducts() {
    const add = (all: SaleItem[], product: Product) => addProduct(all, product, products.globalProducts)
    initialLines.value = (opening.products as Product[]).reduce(add, [])
    lines.value = (opening.products as Product[]).reduce(add, lines.value)
  }
  if (isOnce(type)) watch(isLoaded, addOpeningProducts, { once: true })

  const total = computed(() => totalOf(lines.value))
  const paysByCredit = computed(() => payment.ticketId > 0)
  const method = () => (paysByCredit.value ? null : payment.method)
  const { terminalId, isForTerminal, waitForTerminals } = useTerminal(method)

  return reactive({
    lines,
    instalment,
    payment,
    account: computed(() => account.data),
    /** Another desk has changed the account: nothing is saved before the person has seen that. */
    hasChanged,
    /** Products were added or removed here, and aren't saved. */
    isChanged: computed(
      () => !isSameBill(lines.value, isOnce(type) ? initialLines.value : (account.data?.lines ?? [])),
    ),
    /** What was added here, and isn't on the account. */
    typed: () => takeOver([], account.data?.lines ?? [], lines.value),
    isCurrent,
    total,
    paysByCredit,
    isShort,
    paysCash: computed(() => !paysByCredit.value && payment.method === 'cash'),
    terminalId,
    isForTerminal,
    waitForTerminals,
    isRefused: computed(() => refusesTotal(method(), total.value)),
  })
}

export type Sale = ReturnType<typeof useSale>
