import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** The gym's own text in e-mails about a booking. */
export interface CustomEmailTemplate {
  text: string
}

type Owner = [type: 'event' | 'reservable', itemId: number | null]

/** One text for all of a kind, or one for a single template or resource. */
const textPath = ([type, itemId]: Owner) =>
  path`api/v2/owner/custom-email-templates/${type}` + (itemId ? path`/${itemId}` : '')

export const useCustomEmailTemplates = defineStore('custom-email-templates', () => ({
  getCustomEmailTemplates: (owner: Owner): Answer<{ custom_email_template: CustomEmailTemplate | null }> =>
    http.get(textPath(owner)),

  upsertCustomEmailTemplate: ([type, itemId, text = '']: [...Owner, text?: string]): Answer<Messages> =>
    http.put(textPath([type, itemId]), { text }),
}))
