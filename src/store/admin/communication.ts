/*
 * Sends announcements as messages, pushes or client e-mails, and asks beforehand how many people
 * an e-mail would reach. Each action takes its arguments as one tuple, has `formOf` turn the texts
 * into form data and posts that. The store keeps no state, so a caller works with the answer
 * alone.
 */
import { defineStore } from 'pinia'
import { http, multipart, multipartQuestion, type Answer, type Messages } from '@/platform/http'

/** The language. Empty for all languages. */
type Locale = string | null

type EmailValues = [subject: string, text: string, locale: Locale, type: 'social' | 'test' | '' | null]

/**
 * Null becomes an empty text, because `append` would otherwise write the word "null". A locale of
 * null is thus sent as an empty `locale` field.
 */
function formOf(fields: Record<string, string | null>) {
  const form = new FormData()
  for (const [key, value] of Object.entries(fields)) form.append(key, value ?? '')
  return form
}

export const useAdminCommunication = defineStore('admin/communication', () => ({
  /** Writes to the gyms. */
  sendMessage([subject, text, attachments, locale]: [
    subject: string,
    text: string,
    attachments: File[],
    locale: Locale,
  ]): Answer<Messages> {
    const form = formOf({ subject, text, locale })
    // `append` adds a further entry under the same name, where `set` would keep the last file
    // only. Without files the field is absent.
    for (const file of attachments) form.append('attachments[]', file)
    return http.post('api/v2/admin/messages', form, multipart)
  },

  /** Writes to the members' phones. */
  sendPush: ([subject, text, locale]: [subject: string, text: string, locale: Locale]): Answer<Messages> =>
    http.post('api/v2/admin/messages/push', formOf({ subject, text, locale }), multipart),

  /** How many people an e-mail would reach. */
  checkClientEmail: ([subject, text, locale, type]: EmailValues): Answer<{ users_count: number }> =>
    http.post('api/v2/admin/messages/client-emails/check', formOf({ subject, text, locale, type }), multipartQuestion),

  sendClientEmail: ([subject, text, locale, type]: EmailValues): Answer<Messages> =>
    http.post('api/v2/admin/messages/client-emails', formOf({ subject, text, locale, type }), multipart),
}))
