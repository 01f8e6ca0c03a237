import { config } from '@/platform/config'
import { currentLanguage } from '@/platform/texts'

const { VITE_PUBLIC_SITE_SK, VITE_PUBLIC_SITE_CS, VITE_PUBLIC_SITE_EN, VITE_PUBLIC_SITE_PL, VITE_PUBLIC_SITE_LOCAL } =
  import.meta.env

/** The members' web application. */
export const getClientAppPath = () => config.kavoro_client_url

export const getApiV1Path = () => `${config.api_base_path}/api/v1/`

/** The address of a person's picture; pass the user's `image`, which changes with the picture. */
export const getUserAvatar = (userId: number, image?: string | null) =>
  `${getApiV1Path()}user/${userId}/picture/${image ?? ''}`

/** The address of a gym's logo; `image` changes with it. */
export const gymLogo = ({ slug, image }: { slug: string; image: string | null }) =>
  `${getApiV1Path()}gyms/image/${slug}?str=${image ?? ''}`

/** The service's public site in the language of the screen; Polish readers get the international one. */
export function getLocaledSite(): string {
  if (config.environment === 'local') return VITE_PUBLIC_SITE_LOCAL
  const sites: Record<string, string> = { sk: VITE_PUBLIC_SITE_SK, cs: VITE_PUBLIC_SITE_CS }
  return sites[currentLanguage.value] ?? VITE_PUBLIC_SITE_EN
}

/** A page of the public site that exists in all four languages. */
export function getCurrentLocaleFrontPath(path = ''): string {
  const sites = { sk: VITE_PUBLIC_SITE_SK, cs: VITE_PUBLIC_SITE_CS, en: VITE_PUBLIC_SITE_EN, pl: VITE_PUBLIC_SITE_PL }
  return sites[currentLanguage.value] + path
}

/**
 * A website's address as somebody has typed it, for a link or a frame; "https://" may be missing. None for whatever isn't
 * a website: "javascript:" would run as the person who opens it.
 */
export function webAddress(typed: string | null | undefined): string | undefined {
  const text = typed?.trim()
  if (!text) return undefined
  const hasScheme = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(text) // digits are a port
  const address = hasScheme ? text : `https://${text}`
  const { protocol, href } = URL.canParse(address) ? new URL(address) : {}
  return protocol === 'https:' || protocol === 'http:' ? href : undefined
}
