import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { tellFailure } from '@/core/failures'
import { useLoad } from '@/core/load'
import { methodText } from '@/core/saleTexts'
import { totalOf } from '@/core/sums'
import { isSame } from '@/core/utilities'
import { t } from '@/platform/texts'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import type { SaleItem } from '@/store/client-tickets'
import { useProducts, type Product } from '@/store/products'
import { wordsOf } from '../lineText'
import { addProduct, isSameBill, takeOver } from '../picker/lines'
import type { usePicking } from '../picker/usePicking'
import { refusesTotal, useTerminal } from '../terminals/useTerminal'
import { isOnce, loadAccount, type Account, type Opening } from './account'
import { useInstalment } from './useInstalment'
import { usualMethod } from './usualMethod'

/** One opening of the sale dialog: what is sold or written on an account, and how it is paid. */
export function useSale(opening: Opening, close: () => void) {
  const { type } = opening
  const products = useProducts()
  const registers = useCashRegisterMovements()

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

  const account = useLoad(() => loadAccount(opening, payment.ticketId), {
    onFailure(error) {
      if (account.data) return // the press that loads it again tells it
      tellFailure(error)
      if (!opening.typed) close()
    },
  })
  const paymentBy = ({ ticketId, method }: Account) => ({ method: usualMethod(type, method), ticketId: ticketId ?? -1 })
  /**
   * The lines that were sent last. They may have been saved although no answer came: then it was no other desk that
   * changed the account.
   */
  let sentLines: SaleItem[] | undefined
  watch(
    () => account.data,
    (loaded, former) => {
      if (!loaded) return
      if (!former) {
        lines.value = opening.typed ? takeOver(lines.value, [], loaded.lines) : loaded.lines
        Object.assign(payment, paymentBy(loaded))
        return
      }
      const known = sentLines && isSameBill(sentLines, loaded.lines) ? sentLines : former.lines
      lines.value = takeOver(lines.value, known, loaded.lines)
      const { method, ticketId } = payment
      // How an account is paid may have been changed at another desk. What was chosen here stays.
      if (!isOnce(type) && isSame({ method, ticketId }, paymentBy(former))) Object.assign(payment, paymentBy(loaded))
      if (!payer.value) payment.ticketId = -1 // the membership was deleted
    },
    { flush: 'sync' },
  )
  const payer = computed(() => account.data?.creditTickets.find(({ id }) => id === payment.ticketId))
  /** The membership that pays has too little credit. */
  const isShort = computed(() => paysByCredit.value && Number(payer.value?.credit ?? 0) < total.value)

  const registerName = () =>
    registers.globalCashRegisters.find(({ id }) => id === registers.chosenCashRegister)?.name ??
    t('default_cash_register')
  /** What the person sees of the bill, beside its total. */
  const shown = (wasShort: boolean) => [
    ...wordsOf(lines.value),
    payer.value?.name ?? methodText(payment.method),
    ...(isShort.value && !wasShort ? [t('a_client_does_not_have_enough_credit')] : []),
    ...(isOnce(type) && paysCash.value ? [registerName()] : []),
  ]
  async function renew() {
    if (instalment.line.value) await instalment.renew()
    if (!isOnce(type) || paysByCredit.value) await account.renew()
  }
  /**
   * Loads again what may have changed since, and stops when it has. All lines of an account are saved together, so that
   * what another desk has added meanwhile would be lost.
   */
  async function check(picker: Pick<ReturnType<typeof usePicking>, 'check'>) {
    const wasShort = isShort.value // credit that has been topped up since stops nobody
    await picker.check(() => shown(wasShort), renew)
    sentLines = lines.value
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
  const paysCash = computed(() => !paysByCredit.value && payment.method === 'cash')
  const method = () => (paysByCredit.value ? null : payment.method)
  const { terminalId, isForTerminal, waitForTerminals } = useTerminal(method)

  return reactive({
    lines,
    instalment,
    payment,
    account: computed(() => account.data),
    /** Products were added or removed here, and aren't saved. */
    isChanged: computed(
      () => !isSameBill(lines.value, isOnce(type) ? initialLines.value : (account.data?.lines ?? [])),
    ),
    /** What was added here, and isn't on the account. */
    typed: () => takeOver([], account.data?.lines ?? [], lines.value),
    check,
    total,
    paysByCredit,
    isShort,
    paysCash,
    terminalId,
    isForTerminal,
    waitForTerminals,
    isRefused: computed(() => refusesTotal(method(), total.value)),
  })
}

export type Sale = ReturnType<typeof useSale>
