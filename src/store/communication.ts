/*
 * Lists, previews and sends messages to many recipients by e-mail, SMS or both, and downloads
 * their attachments. Preview and sending take the same audience values and pass them through one
 * form builder, so the counts and the price are asked for with the same recipient fields as the
 * sending itself. The store keeps no state: its actions turn their arguments into requests.
 */
import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import {
  completed,
  http,
  multipart,
  multipartQuestion,
  path,
  type Answer,
  type Messages,
  type Option,
} from '@/platform/http'

export type RecipientType =
  | 'all_clients'
  | 'clients_from_csv'
  | 'clients_with_inactive_ticket'
  | 'clients_signed_in_to_an_event'
  | 'selected_clients'
  | 'selected_categories'

export type SendType = 'email' | 'sms' | 'email_sms'

/** A message that went to many clients. */
export interface Message {
  id: number
  title: string | null
  /** Rich text. */
  text: string
  type: RecipientType
  send_type: SendType
  /**
   * In cents, while the preview's `sms_total_price` is in euro: 250 here is 2.5 there.
   */
  total_price_for_sms_cents: number | null
  attachments: Option[]
  /** Only of messages to selected clients. */
  message_recipients: { email: string | null; phone_number: string | null }[]
  created_at: string
}

/** What sending a message would mean. */
export interface MessagePreview {
  recipients_count: number
  sms_count: number
  /** How many SMS one message takes. */
  single_sms_size: number
  /** In euro. */
  sms_total_price: number
}

/** Who gets a message, and how. */
export type Audience = readonly [
  eventId: number | '' | null,
  connectableType: 'event' | '' | null,
  type: RecipientType,
  clientIds: number[],
  categoryIds: number[],
  sendType: SendType,
  csvEmails?: File | null,
]

function formOf(
  text: string,
  [eventId, connectableType, type, clientIds, categoryIds, sendType, csvEmails]: Audience,
): FormData {
  const form = new FormData()
  form.append('text', text)
  // Both fields go in together or not at all, so an event id without its type, or the reverse, is
  // left out.
  if (eventId && connectableType) {
    form.append('connectable_id', String(eventId))
    form.append('connectable_type', connectableType)
  }
  form.append('type', type)
  form.append('send_type', sendType)
  // Form fields hold text, hence `String`. The ids 4 and 9 become two entries named `clients[]`;
  // an empty list adds no field.
  for (const id of clientIds) form.append('clients[]', String(id))
  for (const id of categoryIds) form.append('categories[]', String(id))
  if (csvEmails) form.append('csv_emails_file', csvEmails)
  return form
}

export const useCommunication = defineStore('communication', () => ({
  getMessages: (): Answer<{ messages: Message[] }> =>
    completed(http.get('api/v2/owner/communication'), { messages: [{ attachments: [], message_recipients: [] }] }),

  showMessage: ([id]: [id: number]): Answer<{ message: Message }> => http.get(path`api/v2/owner/communication/${id}`),

  previewMessages: ([text, ...audience]: [text: string, ...Audience]): Answer<MessagePreview> =>
    http.post('api/v2/owner/communication/preview', formOf(text, audience), multipartQuestion),

  // Title and attachments are appended here because the preview shares `formOf` and sends neither.
  // The audience must keep the order of `Audience`, as `formOf` reads it by position.
  sendMessages([title, text, attachments, ...audience]: [
    title: string,
    text: string,
    attachments: File[],
    ...Audience,
  ]): Answer<Messages> {
    const form = formOf(text, audience)
    form.append('title', title)
    for (const file of attachments) form.append('attachments[]', file)
    return http.post('api/v2/owner/communication', form, multipart)
  },

  downloadAttachment: ([id]: [id: number]): Answer<Blob> =>
    download('after filename=', http.get(path`api/v2/owner/communication/attachments/${id}/download`, bytes)),
}))
