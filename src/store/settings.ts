/** The gym's own settings. */
export interface GymSettings {
  date_format: string
  time_format: string
}
