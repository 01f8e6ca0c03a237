/*
 * Checks a password and resets a forgotten one. A reset takes two steps: `passwordReset` asks for
 * it with the address and a language, then `passwordResetWithToken` sends the new password
 * together with the same address and a token.
 */
import { defineStore } from 'pinia'
import { http, type Answer } from '@/platform/http'

export const useAuthenticate = defineStore('authenticate', () => ({
  /** Succeeds when the password is right. A user name goes as `email`, too. */
  validate: ([email, password]: [email: string, password: string]): Answer =>
    http.post('api/v2/validate', { email, password }, { changesPerson: true, harmless: true }),

  passwordReset: ([email, locale]: [email: string, locale: string]): Answer =>
    http.post('api/v2/password/reset', { email, locale }, { harmless: true }),

  passwordResetWithToken: ([email, token, password]: [email: string, token: string, password: string]): Answer =>
    http.post('api/v1/password/token/reset', { email, token, password }),
}))
