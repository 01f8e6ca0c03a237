import type { useLoad } from '@/core/load'
import type { SettingsAnswer } from '@/store/settings'

/** What the page loads, and each of its cards shows a part of. */
export type SettingsRecord = ReturnType<typeof useLoad<SettingsAnswer>>
