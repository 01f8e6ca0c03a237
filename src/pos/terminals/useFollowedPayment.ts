import { promiseTimeout } from '@vueuse/core'
import { computed, onScopeDispose, reactive, ref } from 'vue'
import { useAction } from '@/core/action'
import { dropAlert, showAlert } from '@/core/alerts'
import { Refusal } from '@/core/failures'
import { follow } from '@/core/follow'
import { outageText } from '@/core/outage'
import { bus } from '@/platform/bus'
import { isOutage, mayHaveArrived } from '@/platform/http'
import { t } from '@/platform/texts'
import { ofGym } from '@/store'
import {
  awaitCard,
  isPaid,
  OUTAGE,
  PATIENCE,
  stopAwaiting,
  wasAwaited,
  type Failure,
  type Result,
  type Terminal,
} from './awaited'
import { amountText } from './payments'

/** How long the former result of a repeated payment may still be known, in milliseconds. */
const SETTLING = 5_000

interface Followed {
  id: number
  amount: number
  /** `undefined` as long as the terminal waits for the card. */
  failure?: Failure
  /** The service is being asked whether the payment went through after all. */
  isAsked: boolean
}

interface Options {
  terminal: Terminal
  /** Runs once for every payment that went through. */
  onPaid: (id: number, amount: number) => void
  /** Runs when the followed payment has failed or was given up. */
  onFailed?: (id: number) => void
  /** Sends a payment to the terminal once more. */
  repeat: (id: number, amount: number) => Promise<unknown>
  /** Whether the dialog closes after `repeat`. It opens again when the terminal asks for the card. */
  closesOnRepeat?: boolean
}

/**
 * Follows the newest payment that a card terminal waits for, and hears how all payments end. Several desks may take
 * payments at once, so the end of another payment must not count for the followed one. A payment that was paid can't
 * fail any more. Before one counts as failed or is charged again, the service is asked whether it was paid after all.
 */
export function useFollowedPayment({ terminal, onPaid, onFailed, repeat, closesOnRepeat }: Options) {
  const { kind, resultOf, isSuccess, failureOf, pushOf } = terminal
  const followed = ofGym<Followed | undefined>(undefined)
  const isOpen = ref(false)
  /** Which payments have ended, and whether they were paid. */
  const ends = new Map<number, boolean>()
  /** When payments were sent to the terminal again. At first the service may still know how the former try failed. */
  const repeated = new Map<number, number>()
  /** Stops waiting for the end of a payment. */
  const waits = new Map<number, () => void>()
  onScopeDispose(() => waits.forEach((stop) => stop()))

  const alertOf = (id: number) => `payment ${id}`
  const closeIfFollowed = (payment: Followed | undefined) => {
    if (payment === followed.value) isOpen.value = false
  }

  function show(id: number, amount: number, failure?: Failure) {
    followed.value = reactive({ id, amount, failure, isAsked: false })
    isOpen.value = true
  }

  /** Asks how a payment has ended. Undefined: its terminal still waits, or nobody knows. */
  async function endOf(id: number): Promise<Result | undefined> {
    const result = await resultOf(id)
    const settling = (repeated.get(id) ?? 0) + SETTLING - Date.now()
    if (result === undefined || isSuccess(result) || settling <= 0) return result
    await promiseTimeout(settling)
    return endOf(id)
  }

  function start(id: number, amount: number) {
    if (ends.get(id)) return // the push comes late: the desk has asked meanwhile
    if (wasAwaited(kind, id)) repeated.set(id, Date.now())
    ends.delete(id)
    awaitCard(kind, id)
    show(id, amount)
    waitForEnd(id, amount, PATIENCE, () => followed.value?.id === id && close())
  }

  function waitForEnd(id: number, amount: number, limit: number, giveUp?: () => void) {
    waits.get(id)?.()
    async function ask() {
      const result = await endOf(id)
      return result === undefined ? undefined : pushOf(id, amount, result)
    }
    waits.set(id, follow({ ask, limit, giveUp }))
  }

  function end(id: number, wasPaid: boolean) {
    ends.set(id, wasPaid)
    stopAwaiting(kind, id)
    dropAlert(alertOf(id))
    waits.get(id)?.()
  }

  function succeed(id: number, amount: number) {
    if (ends.get(id)) return
    end(id, true)
    if (followed.value?.id === id) isOpen.value = false
    onPaid(id, amount)
  }

  /** A terminal may report a failure although it has taken the money, so the service is asked, too. */
  async function fail(id: number, amount: number, failure: Failure) {
    if (ends.get(id)) return
    end(id, false)
    const isOther = isOpen.value && followed.value?.id !== id
    if (!isOther) show(id, amount, failure)
    const wasPaid = await isPaid(terminal, id).catch(() => false)
    if (ends.get(id) !== false) return // paid meanwhile, or started anew
    if (wasPaid) succeed(id, amount)
    else if (!isOther) onFailed?.(id)
    else bus.emit('notifyActionError', [[`${t('payment_failed')} (${amountText(amount)})`], [failure.text]])
  }

  const finish = (id: number, amount: number, result: Result) =>
    isSuccess(result) ? succeed(id, amount) : fail(id, amount, failureOf(result))

  async function giveUp(payment: Followed) {
    const { id, amount } = payment
    const about = alertOf(id)
    /** The payment has ended or was started again while the service was asked. */
    const isOver = () => ends.has(id) || (id === followed.value?.id && payment !== followed.value)
    payment.isAsked = true
    try {
      const result = await endOf(id)
      if (isOver()) return
      if (result !== undefined) return finish(id, amount, result)
      onFailed?.(id)
      const text = t('you_need_to_cancel_original_payment_on_terminal')
      showAlert({ kind: 'error', title: t('payment_failed'), text, about })
      waitForEnd(id, amount, OUTAGE)
    } catch (error) {
      if (isOver()) return
      const title = isOutage(error) ? outageText() : t('an_error_occured_short')
      showAlert({ kind: 'warning', title, text: t('it_may_have_gone_through_check_first'), about })
      waitForEnd(id, amount, OUTAGE)
    } finally {
      payment.isAsked = false
      closeIfFollowed(payment)
    }
  }

  /** Runs when somebody cancels, or when the terminal no longer waits for the card. */
  function close() {
    const payment = followed.value
    if (!payment || payment.failure || !isOpen.value) isOpen.value = false
    else if (!payment.isAsked) giveUp(payment)
  }

  const repeating = useAction(async () => {
    const payment = followed.value!
    const { id, amount } = payment
    if (await isPaid(terminal, id)) return succeed(id, amount)
    if (ends.get(id) !== false) return // paid meanwhile, or started anew
    const preventRepeat = () => payment.failure && (payment.failure.canRepeat = false) // one repetition is enough
    try {
      await repeat(id, amount)
      preventRepeat()
    } catch (error) {
      if (mayHaveArrived(error) || error instanceof Refusal) preventRepeat()
      throw error
    } finally {
      if (closesOnRepeat) closeIfFollowed(payment)
    }
  })

  return reactive({
    isOpen,
    /** It stays set while the dialog fades out. */
    payment: followed,
    isBusy: computed(() => repeating.running || Boolean(followed.value?.isAsked)),
    start,
    finish,
    close,
    repeat: () => isOpen.value && repeating.run(),
  })
}

export type FollowedPayment = ReturnType<typeof useFollowedPayment>
