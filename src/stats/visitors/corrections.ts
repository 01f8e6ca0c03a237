import { computed, reactive, ref, watch } from 'vue'
import { merge } from '@/core/merge'
import { bus } from '@/platform/bus'
import { useStats, type HourlyAttendance } from '@/store/stats'

/** An hour with the counts as they are being corrected. */
export interface CorrectedHour extends HourlyAttendance {
  men_edited: number
  women_edited: number
  saving: boolean
}

/** The counts to show in the fields. If the hour was `known` before, corrections that aren't saved yet stay. */
const countsOf = ({ men, women }: HourlyAttendance, known?: CorrectedHour) => ({
  men_edited: known ? merge(known.men, known.men_edited, men) : men,
  women_edited: known ? merge(known.women, known.women_edited, women) : women,
})
export const isChanged = ({ men, women, men_edited, women_edited }: CorrectedHour) =>
  men !== men_edited || women !== women_edited
export const cancel = (hour: CorrectedHour) => void Object.assign(hour, countsOf(hour))

/** Only the counts that were sent are marked as saved, since they may be changed further while the request runs. */
export async function save(hour: CorrectedHour) {
  const { id, men_edited: men, women_edited: women } = hour
  hour.saving = true
  try {
    await useStats().updateNonClientsAttendanceStats([id, men, women])
    Object.assign(hour, { men, women })
    bus.emit('notifyActionSuccess')
  } finally {
    hour.saving = false
  }
}

/**
 * The hours of a page. Each is corrected on its own. After a reload, counts that weren't corrected here are up to date.
 */
export function useCorrections(hours: () => HourlyAttendance[] | undefined) {
  const rows = ref<CorrectedHour[]>([])
  function take(loaded: HourlyAttendance[] = []) {
    const known = new Map(rows.value.map((row) => [row.id, row]))
    rows.value = loaded.map((hour) => ({ ...hour, ...countsOf(hour, known.get(hour.id)), saving: false }))
  }
  watch(hours, take, { immediate: true })
  return reactive({
    rows,
    isChanged: computed(() => rows.value.some(isChanged)),
    isSaving: computed(() => rows.value.some(({ saving }) => saving)),
    drop: () => rows.value.forEach(cancel),
  })
}
