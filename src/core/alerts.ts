import { computed, shallowRef } from 'vue'

export interface Alert {
  title: string
  text?: string
  kind?: 'success' | 'error' | 'warning'
  /** "Close" if it is left out. */
  confirmText?: string
  /** The text of a second button, which makes the alert a question. */
  cancelText?: string
  /** What is confirmed can't be undone, so pressing Enter is not enough. */
  destroys?: boolean
  /** A newer alert with the same `about` replaces this one. */
  about?: string
}

const open = shallowRef<(Alert & { answer: (confirmed: boolean) => void })[]>([])

/** The alert that is shown, with the way to answer it. */
export const currentAlert = computed(() => open.value.at(-1))

/** Closes an alert that is no longer true. */
export const dropAlert = (about: string) =>
  open.value.filter((alert) => alert.about === about).forEach(({ answer }) => answer(false))

/**
 * Shows a dialog that waits for a person, and resolves with whether it was confirmed. Alerts also come from the
 * service, at any time, and must not answer a question that is open: so a newer one covers the others, which come back
 * afterwards.
 */
export function showAlert(alert: Alert): Promise<boolean> {
  if (alert.about) dropAlert(alert.about)
  return new Promise((resolve) => {
    const shown = {
      ...alert,
      answer(confirmed: boolean) {
        open.value = open.value.filter((other) => other !== shown)
        resolve(confirmed)
      },
    }
    open.value = [...open.value, shown]
  })
}
