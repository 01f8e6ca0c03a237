/// <reference types="vite/client" />
declare module 'virtual:used-icons' {
  const drawings: Record<string, string>
  export default drawings
}

interface ImportMetaEnv {
  /** The build's id; none while developing. */
  readonly VITE_BUILD?: string
  readonly VITE_SESSION_URL: string
  readonly VITE_DEEP_LINK_SUFFIX: string
  readonly VITE_DOCS_URL: string
  readonly VITE_PUBLIC_SITE_SK: string
  readonly VITE_PUBLIC_SITE_CS: string
  readonly VITE_PUBLIC_SITE_EN: string
  readonly VITE_PUBLIC_SITE_PL: string
  readonly VITE_PUBLIC_SITE_LOCAL: string
  readonly VITE_STRIPE_SITE: string
  readonly VITE_MEMBERS_APP_GOOGLE_PLAY: string
  readonly VITE_MEMBERS_APP_APP_STORE: string
  readonly VITE_STAFF_APP_GOOGLE_PLAY: string
  readonly VITE_STAFF_APP_APP_STORE: string
  readonly VITE_PAYEE_NAME: string
  readonly VITE_PAYEE_IBAN: string
  readonly VITE_PAYEE_SWIFT: string
  readonly VITE_REVIEWS_GOOGLE: string
  readonly VITE_REVIEWS_TRUSTPILOT: string
  readonly VITE_SUPPORT_EMAIL: string
}
