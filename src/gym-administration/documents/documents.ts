import { t } from '@/platform/texts'
import type { DocumentShare } from '@/store/attachments'

/** In megabytes: what a gym's documents may take, and what is left of it. `used` is in percent. */
export function roomOf({ max_upload_size = 0, total_size = 0 } = {}) {
  const all = max_upload_size / 1000
  const free = all - total_size
  return { all, free, used: all ? 100 - (free / all) * 100 : 0 }
}

/** Whom a document is shared with. If it is a single client, with a link to their page. */
export function targetOf({ shareable_type, shareable_id, shareable }: DocumentShare): { text: string; to?: string } {
  if (shareable_type.includes('Client'))
    return shareable_id
      ? { text: shareable?.user?.name ?? '-', to: `/gym/clients/${shareable_id}` }
      : { text: t('all_clients') }
  return { text: isPublic({ shareable_type }) ? t('public_share') : (shareable?.name ?? '-') }
}

export const isPublic = ({ shareable_type }: Pick<DocumentShare, 'shareable_type'>) => shareable_type.includes('Gym')
