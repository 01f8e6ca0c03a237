import { reach, type ChunkOf, type Modules } from './first-chunks.ts'

/** The kit and the client's own code: anything else is a library. */
const isLibrary = (id: string) => /\/node_modules\/(?!vuetify\/)/.test(id)
const isPage = (id: string) => id.endsWith('Page.vue')

/**
 * Makes one script and one style sheet for the pages of each area, and another pair for what they load only later.
 * `pieces` has what the pages of several areas need at once, and `parts` what areas bring to every screen, such as
 * dialogs. The build by itself would cut an area into up to fifty files, and on a slow line asking for them takes
 * longer than loading them. What `first` has put into a group stays there.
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
    const atOnce = new Set<string>()
    const plain = new Set<string>()
    for (const { id, user } of entries) {
      reach(id, modules, plain)
      if (user !== 'parts') reach(id, modules, atOnce)
    }

    /** A chart, an editor or a camera needs a library that no page needs at once: they stay in files of their own. */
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
        users.set(member, (users.get(member) ?? new Set()).add(user))
        for (const next of [...(imports(member)?.importedIds ?? []), ...later(member)]) found.add(next)
      }
    }

    const nameOf = (id: string, [user, another]: string[]) => {
      if (another) return atOnce.has(id) ? 'pieces' : 'parts'
      return user === 'parts' || atOnce.has(id) ? user! : `${user}-later`
    }
    return new Map([...users].map(([id, by]) => [id, nameOf(id, [...by])]))
  }

  return (id, modules) => first(id, modules) ?? (chunks ??= divide(modules)).get(id) ?? null
}
