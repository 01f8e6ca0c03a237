interface Modules {
  getModuleInfo(id: string): { importedIds: readonly string[] } | null
}

function reach(id: string, modules: Modules, found = new Set<string>()) {
  if (found.has(id)) return found
  found.add(id)
  for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) reach(imported, modules, found)
  return found
}

/**
 * Makes one script and one style sheet of what every start needs, and one of each of what the staff frame adds. Left
 * alone, the build cuts them into ninety files, and a slow reception computer takes longer to ask for them than to run
 * them.
 */
export function firstChunks(start: string, frame: string) {
  let chunks: Map<string, string> | undefined

  return (id: string, modules: Modules): string | null => {
    chunks ??= new Map([
      ...[...reach(frame, modules)].map((member) => [member, 'frame'] as const),
      ...[...reach(start, modules)].map((member) => [member, 'start'] as const),
    ])
    return chunks.get(id) ?? null
  }
}
