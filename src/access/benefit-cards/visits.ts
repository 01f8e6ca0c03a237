import type { useLoad } from '@/core/load'

/** Somebody's visit that a benefit scheme pays for. */
export interface Visit {
  id: string | number
  name: string
  details: string
  /** When it can no longer be cancelled, if that is known. */
  endsAt?: number
}

export interface VisitList {
  title: string
  visits: ReturnType<typeof useLoad<Visit[]>>
  /** Cancels one of them. */
  cancel?: (visit: Visit) => Promise<unknown>
}
