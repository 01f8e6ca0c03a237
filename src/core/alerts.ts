import { shallowRef } from 'vue'

export interface Alert {
  title: string
  text?: string
  kind?: 'success' | 'error' | 'warning'
  /** "Close" unless given. */
  confirmText?: string
  /** Makes the alert a question. */
  cancelText?: string
}

/** The alert that is shown, with the way to answer it. */
export const currentAlert = shallowRef<Alert & { answer: (confirmed: boolean) => void }>()

/** Shows a dialog that waits for a person; resolves with whether it was confirmed. A newer alert takes its place. */
export function showAlert(alert: Alert): Promise<boolean> {
  currentAlert.value?.answer(false)
  return new Promise((resolve) => {
    currentAlert.value = {
      ...alert,
      answer(confirmed) {
        currentAlert.value = undefined
        resolve(confirmed)
      },
    }
  })
}
