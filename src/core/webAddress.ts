const SCHEME = /^[a-z][a-z\d+.-]*:(?!\d)/i // "gym.example:8080" has a port

/**
 * Where an address leads that somebody has typed and the service keeps: only into the web, since others could run code
 * here. One without a scheme gets "https://".
 */
export function webAddress(typed: string | null | undefined): string | undefined {
  const text = typed?.trim()
  if (!text) return undefined
  const address = SCHEME.test(text) ? text : `https://${text}`
  return URL.canParse(address) && /^https?:$/.test(new URL(address).protocol) ? address : undefined
}
