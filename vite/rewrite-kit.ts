import type { Plugin } from 'vite'

/**
 * A plugin that rewrites the kit's own files. `parts` names what it has to find there; `rewrite` calls `found` for each.
 * After an update of the kit the build fails if one is missing: else the client would quietly look or work another way.
 */
export function rewriteKit(
  name: string,
  parts: readonly string[],
  rewrite: (code: string, id: string, found: (part: string) => void) => string | null,
): Plugin {
  const missing = new Set(parts)

  return {
    name,
    enforce: 'pre',
    transform: (code, id) => (id.includes('/vuetify/lib/') ? rewrite(code, id, (part) => missing.delete(part)) : null),
    buildEnd(failure) {
      const isWhole = !failure && this.environment.mode === 'build' // while developing, pages bring their parts later
      if (isWhole && missing.size) this.error(`The kit has changed: it has no ${[...missing].join(', ')} any more`)
    },
  }
}
