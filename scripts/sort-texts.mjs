import { readdirSync, readFileSync, writeFileSync } from 'node:fs'

const byName = ([a], [b]) => (a < b ? -1 : 1)
const sort = (_, part) => (typeof part === 'object' ? Object.fromEntries(Object.entries(part).sort(byName)) : part)

/** Puts the texts of every language into alphabetical order. */
const folder = new URL('../src/locales/', import.meta.url)
for (const name of readdirSync(folder).filter((file) => file.endsWith('.json'))) {
  const file = new URL(name, folder)
  writeFileSync(file, `${JSON.stringify(JSON.parse(readFileSync(file, 'utf8')), sort, 2)}\n`)
}
