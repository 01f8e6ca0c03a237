import type { useLoad } from '@/core/load'
import type { SettingsAnswer } from '@/store/settings'

/** The record that the page loads. Each card shows a part of it. */
export type SettingsRecord = ReturnType<typeof useLoad<SettingsAnswer>>
