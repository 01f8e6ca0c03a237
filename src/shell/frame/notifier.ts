import { causeOf } from '@/core/failures'
import { outageText } from '@/core/outage'
import { bus, useBus, type MessageLists } from '@/platform/bus'
import { isUnanswered } from '@/platform/http'
import { t, type TextKey } from '@/platform/texts'

/** One message of the snackbar. */
export interface Snack {
  color: string
  icon: string
  text: string
  errors?: MessageLists
  vertical?: boolean
  persistent?: boolean
  /** The error that the message is about. */
  cause?: unknown
  /** How important the message is. A new one replaces those that aren't more important, and stands below the others. */
  weight: number
}

/** Something happened elsewhere, such as a check-in. */
const NEWS = 0
/** Data couldn't be loaded. This must not hide that the sale right before went well. */
const UNANSWERED = 1
/** What a person did went well. */
const OUTCOME = 2
/** Something failed without a known reason, or by an outage, which the frame tells as well. */
export const FAILURE = 3
/** Something failed, and the message says why. */
const REASON = 4
/** A sale may have been made, though no answer came. */
const DOUBT = 5

const good = (text: TextKey, errors?: MessageLists): Snack => ({
  color: 'green-darken-3',
  icon: 'mdi-check-circle',
  text: t(text),
  errors,
  vertical: Array.isArray(errors) && errors.length > 0,
  weight: OUTCOME,
})

/** White text can't be read on every check-in's colour, so the kit chooses black or white. */
const news = (text: string, color: string): Snack => ({ color, icon: 'mdi-rss', text, weight: NEWS })

/**
 * Something failed. The warning that a sale may have been made all the same stays until somebody closes it: whoever
 * overlooks it charges the client twice.
 */
function bad(errors: MessageLists = []): Snack {
  const lines = Object.values(errors).flat()
  const isDoubt = lines.includes(t('it_may_have_gone_through_check_first'))
  const hasReason = lines.some((line) => line !== outageText())
  const cause = causeOf(errors)
  return {
    color: 'error',
    icon: 'mdi-alert-circle',
    text: t(lines.length ? 'an_error_occured_short' : 'an_error_occured_try_again_later'),
    errors,
    weight: isDoubt ? DOUBT : isUnanswered(cause) ? UNANSWERED : hasReason ? REASON : FAILURE,
    persistent: isDoubt,
    cause,
  }
}

/** Turns what the screens report into the one message strip of the window. */
export function useNotifier() {
  const show = (snack: Snack) => bus.emit('makesnack', snack)

  useBus('notifyItemCreated', () => show(good('record_created_successfully')))
  useBus('notifyItemEdited', () => show(good('record_edited_successfully')))
  useBus('notifyItemRemoved', () => show(good('record_deleted_successfully')))
  useBus('notifyActionSuccess', (messages) => show(good('action_success', messages ?? undefined)))
  useBus('notifyActionError', (errors) => show(bad(errors ?? undefined)))
  useBus('notifyActionWarning', (errors) =>
    show({ color: 'warning', icon: 'mdi-alert-circle', text: t('warning'), errors, weight: REASON }),
  )
  useBus('notifyActionDefault', (title) => show(news(title, 'primary')))
  useBus('notifyBeepPerformed', ([text, color]) => show(news(text, color)))
  useBus('notifyBeepRequested', ([text]) => show(news(text, 'blue-darken-2')))
}
