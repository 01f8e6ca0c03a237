import dayjs from 'dayjs'
import { watch } from 'vue'
import { tellChange, type Reload } from '@/core/changes'
import { useForm } from '@/core/form'
import { useToday } from '@/core/today'
import type { Answer, Messages } from '@/platform/http'
import type { DayTime } from './times'

interface Options<Time> {
  /** The id of the record that the rule is for, such as a calendar. */
  id: () => number
  store: (values: [id: number, from: string, to: string | undefined, times: Time[]]) => Answer<Messages>
  reload?: Reload
}

/**
 * A rule for some days, which replaces the week's times. An unfinished rule is kept when the dialog closes, until the
 * dialog opens for another record, unless a day in it was refused.
 */
export function useRule<Time extends DayTime>({ id, store, reload }: Options<Time>) {
  const today = useToday()
  const proposed = () => ({
    date_from: today.value as string | null,
    date_to: dayjs(today.value).add(7, 'day').format('YYYY-MM-DD') as string | null,
    times: [] as Time[],
  })
  const form = useForm(proposed(), {
    source: proposed,
    async save({ date_from, date_to, times }) {
      const { data } = await store([id(), date_from!, date_to ?? undefined, times])
      form.values.times = []
      tellChange('done', reload, data.messages)
    },
  })
  watch(id, form.reset)
  return form
}
