import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService } from '@/../tests/fakeService'
import GlobalSearch from './GlobalSearch.vue'

const find = (text: string) => `GET api/v2/manager/search?&search=${text}`

it('asks once typing rests, and never shows who was found for another text', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const sent = fakeService({
    [find('anna')]: { data: { result: [{ type: 'client', id: 1, name: 'Anna Nováková' }] } },
    [find('boris')]: { status: 500 },
  })
  const search = mount(GlobalSearch, {
    props: { inDialog: true },
    global: { plugins: [createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: {} }] })] },
  })
  const type = async (text: string, rest = 500) => {
    await search.get('input').setValue(text)
    await vi.advanceTimersByTimeAsync(rest)
    await flushPromises()
  }

  await type('x', 400)
  await type('')
  await type('an', 400)
  await type('anna')
  expect(sent.map(({ call }) => call)).toEqual([find('anna')])
  expect(search.text()).toContain('Anna Nováková')

  await type('boris')
  expect(search.text()).not.toContain('Anna')
  expect(search.text()).toContain('An error occurred')
  await type('', 0)
  expect(search.text()).toContain('Search among clients')
})
