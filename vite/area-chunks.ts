import { reach, type ChunkOf, type Modules } from './first-chunks.ts'

/** The kit and the client's own code: anything else is a library. */
const isLibrary = (id: string) => /\/node_modules\/(?!vuetify\/)/.test(id)
const isPage = (id: string) => id.endsWith('Page.vue')

function add(sets: Map<string, Set<string>>, id: string, user: string) {
  sets.set(id, (sets.get(id) ?? new Set()).add(user))
}

/**
 * Makes one script and one style sheet of each area, and one more for what its pages show only later. What pages of
 * several areas start with goes into `pieces`. What areas bring to every screen, such as their dialogs, goes into
 * `parts`, which is fetched right behind the first screen. Left alone, the build cuts an area into up to fifty files, and
 * a slow line takes longer to ask for them than to bring them. `first` has its groups already.
 */
export function areaChunks(list: string, first: ChunkOf): ChunkOf {
  let chunks: Map<string, string> | undefined

  function divide(modules: Modules) {
    const isFree = (id: string) => !first(id, modules)
    const imports = (id: string) => modules.getModuleInfo(id)
    const entries = (imports(list)?.importedIds ?? []).flatMap((area) => {
      const name = area.match(/([^/]+)\/area\.ts$/)?.[1]
      if (!name) return []
      return (imports(area)?.dynamicallyImportedIds ?? []).map((id) => ({ id, user: isPage(id) ? name : 'parts' }))
    })
    const plain = new Set<string>()
    const startsWith = new Map<string, Set<string>>()
    for (const { id, user } of entries) {
      reach(id, modules, plain)
      if (user !== 'parts') for (const member of reach(id, modules)) add(startsWith, member, user)
    }

    /** A chart, an editor or a camera brings a library that no page needs at once: it stays apart. */
    const bringsLibrary = (id: string) =>
      [...reach(id, modules)].some((member) => isLibrary(member) && !plain.has(member) && isFree(member))
    const isEntry = new Set(entries.map(({ id }) => id))
    const later = (id: string) =>
      (imports(id)?.dynamicallyImportedIds ?? []).filter((next) => !isEntry.has(next) && !bringsLibrary(next))

    const users = new Map<string, Set<string>>()
    for (const { id, user } of entries) {
      const found = new Set([id])
      for (const member of found) {
        if (!isFree(member)) continue
        add(users, member, user)
        for (const next of [...(imports(member)?.importedIds ?? []), ...later(member)]) found.add(next)
      }
    }

    const nameOf = (id: string, by: Set<string>) => {
      const [area, another] = startsWith.get(id) ?? []
      if (another) return 'pieces'
      if (by.has('parts')) return 'parts'
      return area ?? (by.size > 1 ? 'parts' : `${[...by][0]}-later`)
    }
    return new Map([...users].map(([id, by]) => [id, nameOf(id, by)]))
  }

  return (id, modules) => first(id, modules) ?? (chunks ??= divide(modules)).get(id) ?? null
}
