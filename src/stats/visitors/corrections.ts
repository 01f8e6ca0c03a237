import { computed, reactive, ref, watch } from 'vue'
import { bus } from '@/core/bus'
import { tellFailure } from '@/core/failures'
import { useStats, type HourlyAttendance } from '@/store/stats'

/** An hour with the counts as they are being corrected. */
export interface CorrectedHour extends HourlyAttendance {
  men_edited: number
  women_edited: number
  saving: boolean
}

const startOver = (hour: HourlyAttendance) => ({ men_edited: hour.men, women_edited: hour.women })
export const isChanged = ({ men, women, men_edited, women_edited }: CorrectedHour) =>
  men !== men_edited || women !== women_edited
export const cancel = (hour: CorrectedHour) => void Object.assign(hour, startOver(hour))

/** What is typed in further while it is on its way has not been saved. */
export async function save(hour: CorrectedHour) {
  const { id, men_edited: men, women_edited: women } = hour
  hour.saving = true
  try {
    await useStats().updateNonClientsAttendanceStats([id, men, women])
    Object.assign(hour, { men, women })
    bus.emit('notifyActionSuccess')
  } catch (error) {
    tellFailure(error)
  } finally {
    hour.saving = false
  }
}

/** The hours of a page, each to be corrected on its own. New ones take the place of all corrections. */
export function useCorrections(hours: () => HourlyAttendance[] | undefined) {
  const rows = ref<CorrectedHour[]>([])
  watch(hours, (loaded = []) => (rows.value = loaded.map((hour) => ({ ...hour, ...startOver(hour), saving: false }))), {
    immediate: true,
  })
  return reactive({ rows, isChanged: computed(() => rows.value.some(isChanged)) })
}
