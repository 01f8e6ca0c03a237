import { perGym } from '../state'

interface Uploads {
  logo: File | null
  /** Shown on the devices at the entrance. */
  tabletLogo: File | null
  /** What the gym's member cards look like. */
  cardDesign: { id: number; uuid: string; public_path: string; file: File } | null
}

/** Files of which a gym has one at most. */
export const uploads = perGym((): Uploads => ({ logo: null, tabletLogo: null, cardDesign: null }))
