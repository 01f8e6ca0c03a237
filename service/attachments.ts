import { attachments } from './demo/attachments'
import type { Gym } from './gyms'

/** The pictures of a kind, or those of one record. */
export const pictures = (gym: Gym, kind: string, recordId: number | null = null) =>
  attachments(gym)
    .filter(({ type, attachable_id }) => type === kind && attachable_id === recordId)
    .map(({ id, uuid, media, content }) => ({
      id,
      uuid,
      public_path: `data:${media};base64,${Buffer.from(content).toString('base64')}`,
    }))
