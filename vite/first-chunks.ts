import type { Plugin } from 'vite'

export interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[]; dynamicallyImportedIds: readonly string[] } | null
}
export type ChunkOf = (id: string, modules: Modules) => string | null

export function reach(id: string, modules: Modules, found = new Set<string>()) {
  if (found.has(id)) return found
  found.add(id)
  for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) reach(imported, modules, found)
  return found
}

/**
 * Makes one script and one style sheet for each group of components, without what an earlier group has already. The
 * build by itself would cut what every start needs into ninety files, and a slow reception computer takes longer to ask
 * for them than to run them.
 */
export function firstChunks(groups: Record<string, string[]>): ChunkOf {
  let chunks: Map<string, string> | undefined

  return (id, modules) => {
    chunks ??= new Map(
      Object.entries(groups)
        .reverse()
        .flatMap(([name, entries]) =>
          entries.flatMap((entry) => [...reach(entry, modules)].map((member) => [member, name] as const)),
        ),
    )
    return chunks.get(id) ?? null
  }
}

/** Has the browser fetch these groups and fonts together with the first script, and not only after it. */
export const preloadChunks = (...names: string[]): Plugin => ({
  name: 'preload-chunks',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (_, { bundle = {} }) =>
      Object.keys(bundle)
        .filter((file) => names.some((name) => file.startsWith(`assets/${name}-`)))
        .map((file) => ({
          tag: 'link',
          injectTo: 'head',
          attrs: file.endsWith('.js')
            ? { rel: 'modulepreload', crossorigin: true, href: `/${file}` }
            : file.endsWith('.css')
              ? { rel: 'stylesheet', crossorigin: true, href: `/${file}` } // all at once, or the page is styled twice
              : { rel: 'preload', as: 'font', crossorigin: true, href: `/${file}` },
        })),
  },
})

/** Tells the page where the texts of each language lie, so that it fetches those it needs with the first script, too. */
export const nameTexts = (...languages: string[]): Plugin => ({
  name: 'name-texts',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      const fileOf = (code: string) => Object.keys(bundle).find((file) => file.startsWith(`assets/${code}-`))
      const files = Object.fromEntries(languages.map((code) => [code, `/${fileOf(code)}`]))
      return html.replace("'%TEXTS%'", JSON.stringify(files))
    },
  },
})

/**
 * Has the browser compile all of these groups while they load, on a thread of its own. It would otherwise compile each
 * function at its first call, a seventh of the main thread's whole start.
 */
export const compileAhead = (...names: string[]): Plugin => ({
  name: 'compile-ahead',
  apply: 'build',
  generateBundle: {
    order: 'post', // it must stand first in its file
    handler(_, bundle) {
      for (const chunk of Object.values(bundle))
        if (chunk.type === 'chunk' && names.includes(chunk.name))
          chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
    },
  },
})
