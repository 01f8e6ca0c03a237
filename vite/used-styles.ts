import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import { rewriteKit } from './rewrite-kit.ts'

/** All words in the scripts of a folder, hyphens included: "ma-2", and also "text-" of `text-${color}`. */
function wordsOf(folder: string) {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((file) => /\.(vue|ts|js)$/.test(file))
  return files.flatMap((file) => readFileSync(join(folder, file), 'utf8').match(/[\w-]+/g) ?? [])
}

/** Whether scripts name a class, or put it together from a beginning and the rest. */
function isNamed(className: string, words: Set<string>) {
  if (words.has(className)) return true
  for (let end = className.indexOf('-') + 1; end > 0; end = className.indexOf('-', end) + 1)
    if (words.has(className.slice(0, end)) && words.has(className.slice(end))) return true
  return false
}

/** Removes the rules for helper classes that nothing names. */
export function dropUnused(css: string, words: Set<string>) {
  const isUsed = (selector: string) =>
    [...selector.matchAll(/\.([a-z][\w-]*)/gi)].every(([, className]) => isNamed(className!, words))
  return css.replace(/^@layer vuetify-utilities[^{]*\{.*?^\}/gms, (layer) =>
    layer.replace(/^[ \t]*([^\s@{}][^{};]*)\{[^{}]*\}\n/gm, (rule, selectors: string) =>
      selectors.split(',').some(isUsed) ? rule : '',
    ),
  )
}

/**
 * The kit has 5,000 rules for helper classes, which the browser reads at every start. This leaves out the 4,400 that
 * neither the source nor the kit itself uses.
 */
export const usedStyles = (source: string): Plugin => ({
  ...rewriteKit('used-styles', ['layers of helper classes'], (code, id, found) => {
    const kit = id.match(/^(.*\/vuetify\/lib)\/styles\/main\.css(\?|$)/)?.[1]
    if (!kit) return null
    const used = dropUnused(code, new Set([source, kit].flatMap(wordsOf)))
    if (used !== code) found('layers of helper classes')
    return used
  }),
  apply: 'build',
})
