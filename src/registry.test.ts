/*
 * Checks the registry twice: on disk, that its paths exist, and in a mounted page, that a name
 * leads to a rendered component.
 */
import { existsSync } from 'node:fs'
import { mount } from '@vue/test-utils'
import { h, resolveComponent } from 'vue'
import { expect, it, vi } from 'vitest'
import { components, registerComponents } from './registry'

/** The first use brings the folder's other components too. */
const PATIENCE = 30_000

// The paths are relative to the working directory. Comparing with an empty list makes a failure
// print the missing files.
it('has a file behind every name', () => {
  expect(Object.values(components).filter((file) => !existsSync(`src/${file}`))).toEqual([])
})

it.each(['', 'Lazy'])(
  'shows a component that nobody imported, by its name after "%s"',
  async (way) => {
    const page = { render: () => h(resolveComponent(`${way}PartialsDatePrettyfierComponent`)) }
    const wrapper = mount(page, { global: { plugins: [{ install: registerComponents }] } })
    // The component loads asynchronously, so the first render doesn't contain it yet.
    await vi.waitFor(() => expect(wrapper.find('.v-input').exists()).toBe(true), PATIENCE)
  },
  PATIENCE,
)
