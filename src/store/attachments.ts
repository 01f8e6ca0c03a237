import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { http, multipart, path, type Answer, type Messages } from '@/platform/http'

interface Signature {
  client_id: number
  client: { user: { name: string } | null } | null
  created_at: string
}

/** Whom a document is shared with. */
export interface DocumentShare {
  id: number
  /** The title that members see. */
  name: string
  description: string | null
  requires_signature: boolean | number
  /** Contains "Client" for one client or all of them, "Gym" for everybody; anything else is a category. */
  shareable_type: string
  /** Null for all clients. */
  shareable_id: number | null
  shareable: { name?: string; user?: { name: string } } | null
  signatures?: Signature[] | null
}

export interface SharedDocument {
  id: number
  uuid: string
  name: string
  /** In bytes. */
  size: number | null
  created_at: string
  shareables: DocumentShare[]
}

export type AttachableType = 'presentation_photos' | 'event_promotion' | 'gym_promotion'
export type ShareType = 'clients' | 'category' | 'public'

export const useAttachments = defineStore('attachments', () => ({
  /** `max_upload_size` is the gym's room in kilobytes, `total_size` what its documents take up, in megabytes. */
  getAttachments: ([type]: [type: 'shareable']): Answer<{
    attachments: SharedDocument[]
    max_upload_size: number
    total_size: number
  }> => http.get(path`api/v2/manager/attachments/${type}`),

  /** Without a type they are documents to share. */
  storeAttachments([files, type, attachableId]: [
    files: File[],
    type?: AttachableType | null,
    attachableId?: number | null,
  ]): Answer<Messages> {
    const form = new FormData()
    for (const file of files) form.append('attachments[]', file)
    if (type) form.append('type', type)
    if (attachableId) form.append('attachable_id', String(attachableId))
    return http.post('api/v2/manager/attachments', form, multipart)
  },

  share: ([id, type, shareable_id, name, description, requires_signature]: [
    id: number,
    type: ShareType,
    clientOrCategoryId: number | '' | null,
    title: string,
    description: string,
    requiresSignature: boolean,
  ]): Answer<Messages> =>
    http.post(path`api/v2/manager/attachments/${id}/share`, {
      type,
      shareable_id,
      name,
      description,
      requires_signature,
    }),

  unshare: ([shareId]: [shareId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/attachments/shareables/${shareId}`),

  download: ([uuid]: [uuid: string]): Answer<Blob> =>
    download('after filename=', http.get(path`api/v2/manager/attachments/${uuid}/download`, bytes)),

  deleteAttachment: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/manager/attachments/${id}`),
}))
