import type { VisitSource } from '@/store/stats'

/** Who is looked for: by how often they came in the period, or before it. */
export interface VisitChoices {
  since: string
  until: string
  period: 'current' | 'previous'
  isAtLeast: boolean
  times: number | null
  sources: VisitSource[]
}
