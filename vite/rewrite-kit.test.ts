/*
 * Calls the plugin's hooks by hand, without Vite, to check that a change found in one file does
 * not hide the same change missing in another.
 */
import { expect, it, vi } from 'vitest'
import { mendKit } from './rewrite-kit'

it('fails the build when one of several files of the kit no longer has the words that are changed there', () => {
  const plugin = mendKit('mended', [
    ['VSelect', 'old', 'new'],
    ['VCombobox', 'old', 'new'],
  ]) as unknown as { transform: (code: string, id: string) => string | null; buildEnd: () => void }
  // `buildEnd` reads the mode and reports through `this`, so both stand beside the hooks.
  const build = { ...plugin, environment: { mode: 'build' }, error: vi.fn() }

  expect(build.transform('the old list', '/vuetify/lib/VSelect.js')).toBe('the new list')
  build.transform('a list', '/vuetify/lib/VCombobox.js')
  build.buildEnd()
  expect(build.error).toHaveBeenCalledWith(expect.stringContaining('VCombobox'))
})
