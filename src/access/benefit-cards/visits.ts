import type { useLoad } from '@/core/load'

/** Somebody's visit that a benefit scheme pays for. */
export interface Visit {
  id: string | number
  name: string
  details: string
  /** From when on the visit can't be cancelled any more, if that is known. */
  endsAt?: number
}

export interface VisitList {
  title: string
  visits: ReturnType<typeof useLoad<Visit[]>>
  /** If missing, the visits of this list can't be cancelled. */
  cancel?: (visit: Visit) => Promise<unknown>
}
