const flags = import.meta.glob<string>('./*.svg', { eager: true, import: 'default', query: '?url' })

/** The flag of a language; none for one that the client doesn't speak. */
export const flagOf = (language: string) => flags[`./${language}.svg`]
