import { t } from '@/platform/texts'
import type { AllocationType } from '@/store/locker-groups'

export const allocationTypes: AllocationType[] = ['random', 'every_1', 'every_2', 'every_3', 'every_4', 'every_5']

/** "Every 3." */
export const allocationText = (type: AllocationType) =>
  type === 'random' ? t('random') : `${t('every_x_locker')} ${type.replace('every_', '')}.`

/** The reserved lockers of a group, whose record has them as JSON. */
export const reservedNumbers = (stored: string | null): string[] => JSON.parse(stored || '[]')
