/*
 * Reads the style sheets and components under `/src` as text and checks that no class is styled by
 * itself in two of them.
 */
import { expect, it } from 'vitest'

const files = import.meta.glob<string>(['/src/**/*.vue', '/src/**/*.css'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** The classes that a file gives a look of their own, wherever they stand. */
function classesOf(file: string, text: string) {
  const styles = file.endsWith('.css')
    ? text
    : [...text.matchAll(/<style>([^]*?)<\/style>/g)].map(([, css]) => css).join()
  const selectors = [...styles.replace(/\/\*[^]*?\*\//g, '').matchAll(/([^{}]+)\{/g)].flatMap(([, list]) =>
    list!.split(','),
  )
  // Only a class that stands alone counts: `.card` does, while `.card:hover` and `.page .card`
  // give undefined and are dropped.
  return new Set(selectors.map((selector) => /^\s*\.([a-z][\w-]*)\s*$/.exec(selector)?.[1]).filter(Boolean))
}

it('gives each class its look in one file, since styles hold for all screens', () => {
  const owners = new Map<string, string[]>()
  for (const [file, text] of Object.entries(files))
    for (const name of classesOf(file, text)) owners.set(name!, [...(owners.get(name!) ?? []), file])

  expect([...owners].filter(([, { length }]) => length > 1)).toEqual([])
})
