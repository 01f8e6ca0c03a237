import { bus, useBus, type MessageLists, type Snack } from '@/core/bus'
import { t, type TextKey } from '@/core/texts'

const good = (text: TextKey, errors?: MessageLists): Snack => ({
  color: 'green-darken-2',
  icon: 'mdi-check-circle',
  text: t(text),
  errors,
  vertical: Array.isArray(errors) && errors.length > 0,
})

/** The kit chooses the text's colour, since not every check-in's colour carries white. */
const news = (text: string, color: string): Snack => ({ color, icon: 'mdi-rss', text, waits: true })

/** Turns what the screens report into the one message strip of the window. */
export function useNotifier() {
  const show = (snack: Snack) => bus.emit('makesnack', snack)

  useBus('notifyItemCreated', () => show(good('record_created_successfully')))
  useBus('notifyItemEdited', () => show(good('record_edited_successfully')))
  useBus('notifyItemRemoved', () => show(good('record_deleted_successfully')))
  useBus('notifyActionSuccess', (messages) => show(good('action_success', messages ?? undefined)))
  useBus('notifyActionError', (errors) =>
    show({
      color: 'error',
      icon: 'mdi-alert-circle',
      text: t(Array.isArray(errors) && errors.length ? 'an_error_occured_short' : 'an_error_occured_try_again_later'),
      errors: errors ?? undefined,
    }),
  )
  useBus('notifyActionWarning', (errors) =>
    show({ color: 'warning', icon: 'mdi-alert-circle', text: t('warning'), errors }),
  )
  useBus('notifyActionDefault', (title) => show(news(title, 'primary')))
  useBus('notifyBeepPerformed', ([text, color]) => show(news(text, color)))
  useBus('notifyBeepRequested', ([text]) => show(news(text, 'blue-darken-2')))
}
