import { useTimeoutFn } from '@vueuse/core'
import { computed, reactive, ref } from 'vue'
import { useAction } from '@/core/action'
import { dropAlert, showAlert } from '@/core/alerts'
import { bus } from '@/core/bus'
import { isOutage, mayHaveArrived } from '@/core/http'
import { outageText } from '@/core/outage'
import { t } from '@/core/texts'
import { ofGym } from '@/store'
import { awaitCard, PATIENCE, stopAwaiting, type TerminalKind } from './awaited'
import { amountText } from './payments'

interface Failure {
  text: string
  canRepeat: boolean
}

interface Followed {
  id: number
  amount: number
  /** `undefined` as long as the terminal waits for the card. */
  failure?: Failure
  /** The service is being asked whether the payment went through after all. */
  isAsked: boolean
}

interface Terminal {
  kind: TerminalKind
  /** Asks whether the money has been taken. */
  isPaid: (id: number) => Promise<boolean>
  /** Runs once for every payment that went through. */
  onPaid: (id: number, amount: number) => void
  /** Runs when the followed payment has failed or was given up. */
  onFailed?: (id: number) => void
  /** Sends a payment to the terminal once more. */
  repeat: (id: number) => Promise<unknown>
  /** Whether the dialog closes after `repeat`. It opens again when the terminal asks for the card. */
  closesOnRepeat?: boolean
}

/**
 * Follows the newest payment that a card terminal waits for, and hears how all payments end. Several desks may take
 * payments at once, so the end of another payment must not count for the followed one. A payment that was paid can't
 * fail any more. Before one counts as failed or is charged again, the service is asked whether it was paid after all.
 */
export function useFollowedPayment({ kind, isPaid, onPaid, onFailed, repeat, closesOnRepeat }: Terminal) {
  const followed = ofGym<Followed | undefined>(undefined)
  const isOpen = ref(false)
  /** Which payments have ended, and whether they were paid. */
  const ends = new Map<number, boolean>()
  const timeLimit = useTimeoutFn(() => close(), PATIENCE, { immediate: false })

  const alertOf = (id: number) => `payment ${id}`
  const closeIfFollowed = (payment: Followed | undefined) => {
    if (payment === followed.value) isOpen.value = false
  }

  function follow(id: number, amount: number, failure?: Failure) {
    followed.value = reactive({ id, amount, failure, isAsked: false })
    isOpen.value = true
  }

  function start(id: number, amount: number) {
    ends.delete(id)
    awaitCard(kind, id)
    follow(id, amount)
    timeLimit.start()
  }

  function end(id: number, wasPaid: boolean) {
    ends.set(id, wasPaid)
    stopAwaiting(kind, id)
    dropAlert(alertOf(id))
    if (followed.value?.id === id) timeLimit.stop()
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
    const isOther = followed.value && followed.value.id !== id
    if (!isOther) follow(id, amount, failure)
    const wasPaid = await isPaid(id).catch(() => false)
    if (ends.get(id) !== false) return // paid meanwhile, or started anew
    if (wasPaid) succeed(id, amount)
    else if (!isOther) onFailed?.(id)
    else bus.emit('notifyActionError', [[`${t('payment_failed')} (${amountText(amount)})`], [failure.text]])
  }

  async function giveUp(payment: Followed) {
    const { id, amount } = payment
    const about = alertOf(id)
    /** The payment has ended or was started again while the service was asked. */
    const isOver = () => ends.has(id) || (id === followed.value?.id && payment !== followed.value)
    payment.isAsked = true
    try {
      const wasPaid = await isPaid(id)
      if (isOver()) return
      if (wasPaid) return succeed(id, amount)
      onFailed?.(id)
      const text = t('you_need_to_cancel_original_payment_on_terminal')
      showAlert({ kind: 'error', title: t('payment_failed'), text, about })
    } catch (error) {
      if (isOver()) return
      const title = isOutage(error) ? outageText() : t('an_error_occured_short')
      showAlert({ kind: 'warning', title, text: t('it_may_have_gone_through_check_first'), about })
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
    if (await isPaid(id)) return succeed(id, amount)
    if (ends.get(id) !== false) return // paid meanwhile, or started anew
    const preventRepeat = () => payment.failure && (payment.failure.canRepeat = false) // one repetition is enough
    try {
      await repeat(id)
      preventRepeat()
    } catch (error) {
      if (mayHaveArrived(error)) preventRepeat()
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
    succeed,
    fail,
    close,
    repeat: () => isOpen.value && repeating.run(),
  })
}

export type FollowedPayment = ReturnType<typeof useFollowedPayment>
