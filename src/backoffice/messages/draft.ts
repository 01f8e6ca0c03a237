/** A message that an operator writes to many at once. */
export interface Draft {
  subject: string
  text: string
  /** Empty for all languages. */
  locale: string
  /** Which clients get an e-mail. */
  type: 'social' | 'test' | ''
}
