import { bus, useBus, type MessageLists } from '@/core/bus'
import { causeOf } from '@/core/failures'
import { isUnanswered } from '@/core/http'
import { outageText } from '@/core/outage'
import { t, type TextKey } from '@/core/texts'

/** One message of the snackbar. */
export interface Snack {
  color: string
  icon: string
  text: string
  errors?: MessageLists
  vertical?: boolean
  persistent?: boolean
  /** The error that it tells of. */
  cause?: unknown
  /** A newer message takes the place of those that weigh no more, and stands below the others. */
  weight: number
}

/** What a message weighs: none takes the place of a weightier one. */
const NEWS = 0
/** A list that can't load after a sale leaves it said that the sale went well. */
const UNANSWERED = 1
const OUTCOME = 2
/** Nobody knows why, or it is an outage, which the frame tells, too. */
export const FAILURE = 3
const REASON = 4
const DOUBT = 5

const good = (text: TextKey, errors?: MessageLists): Snack => ({
  color: 'green-darken-3',
  icon: 'mdi-check-circle',
  text: t(text),
  errors,
  vertical: Array.isArray(errors) && errors.length > 0,
  weight: OUTCOME,
})

/** The kit chooses the text's colour, since not every check-in's colour carries white. */
const news = (text: string, color: string): Snack => ({ color, icon: 'mdi-rss', text, weight: NEWS })

/** Whoever overlooks that a sale may have gone through charges it twice: it stays until somebody closes it. */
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
