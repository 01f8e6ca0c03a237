import type { Plugin } from 'vite'

/**
 * A plugin that changes the kit's own files. After an update of the kit it may no longer find what it changes, and the
 * client would quietly look or work differently. So `parts` names all that it has to find, `rewrite` reports each one
 * by `found`, and the build fails if one is missing.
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
      const isWhole = !failure && this.environment.mode === 'build' // in development, files load one by one
      if (isWhole && missing.size) this.error(`The kit has changed: it has no ${[...missing].join(', ')} any more`)
    },
  }
}

type Change = readonly [file: string, from: string, to: string]

/** Names the file as well, since several files may have the same code to change. */
const partOf = ([file, from]: Change) => `${from} (in ${file})`

/** Changes code in the kit's scripts. Each change has the kit's file, its code, and the code to put there. */
export const mendKit = (name: string, mended: readonly Change[]) =>
  rewriteKit(name, mended.map(partOf), (code, id, found) => {
    const changes = mended.filter(([file, from]) => id.includes(`/${file}.js`) && code.includes(from))
    if (!changes.length) return null
    for (const change of changes) found(partOf(change))
    return changes.reduce((former, [, from, to]) => former.replace(from, () => to), code)
  })
