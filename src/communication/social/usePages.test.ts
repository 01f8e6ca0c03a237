/*
 * Checks how `usePages` loads a list page by page, above all when answers come late, fail or
 * belong to an older question. `open` records each request with functions that answer or refuse
 * it, so a test decides when and in which order that happens.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent, ref } from 'vue'
import { usePages } from './usePages'

interface Asked {
  of: string
  page: number
  answer: (ids: number[], last: number) => Promise<unknown>
  refuse: () => Promise<unknown>
}

function open() {
  const asked: Asked[] = []
  const of = ref('a')
  let pages!: ReturnType<typeof usePages<{ id: number; isLiked?: boolean }, string>>
  const ask = (name: string, page: number) =>
    new Promise<{ data: { id: number }[]; last_page: number }>((resolve, reject) => {
      asked.push({
        of: name,
        page,
        answer(ids, last_page) {
          resolve({ data: ids.map((id) => ({ id })), last_page })
          return flushPromises()
        },
        refuse() {
          reject(new Error())
          return flushPromises()
        },
      })
    })
  // The component renders nothing; it gives `usePages` a setup to run in.
  mount(
    defineComponent(() => {
      pages = usePages(ask, { question: () => of.value, idOf: ({ id }) => id })
      return () => null
    }),
  )
  const more = () => {
    pages.loadMore()
    return flushPromises()
  }
  // Gives undefined while there are no rows yet, as opposed to an empty list.
  return { asked, of, pages, more, ids: () => pages.rows?.map(({ id }) => id) }
}

it('grows by one page at a time, up to the last, and shows no row twice', async () => {
  const { asked, more, ids } = open()
  // The first page is still being loaded, so this asks for nothing.
  await more()
  expect([asked.length, ids()]).toEqual([1, undefined])
  await asked[0]!.answer([1, 2], 2)
  await more()
  // A second call while page 2 is on its way must not ask again.
  await more()
  expect(asked.length).toBe(2)
  await asked[1]!.answer([2, 3], 2)
  await more()
  // Row 2 came with both pages but is shown once, and nothing is asked beyond the last page.
  expect([asked.length, ids()]).toEqual([2, [1, 2, 3]])
})

it('asks again for a page that failed, and not for the one after it', async () => {
  const { asked, pages, more, ids } = open()
  await asked[0]!.answer([1], 3)
  await more()
  await asked[1]!.refuse()
  expect([Boolean(pages.failure), ids()]).toEqual([true, [1]])
  pages.retry()
  await flushPromises()
  expect(asked[2]!.page).toBe(2)
  await asked[2]!.answer([2], 3)
  expect([pages.failure, ids()]).toEqual([undefined, [1, 2]])
})

it('shows only answers to the newest question', async () => {
  const { asked, of, pages, more, ids } = open()
  await asked[0]!.answer([1], 3)
  await more()
  // Page 2 of the old question is still open here; its late answer must not show up under the new
  // one.
  of.value = 'b'
  await flushPromises()
  expect([asked[2]!.of, asked[2]!.page, ids()]).toEqual(['b', 1, undefined])
  await asked[1]!.answer([2], 3)
  expect(ids()).toBe(undefined)
  await asked[2]!.answer([7], 3)
  await more()
  await asked[3]!.answer([8], 3)

  pages.load()
  await flushPromises()
  expect([asked[4]!.page, ids()], 'a reload leaves them in place').toEqual([1, [7, 8]])
  // The answer to a reload replaces the rows of both pages, not just those of the first.
  await asked[4]!.answer([9], 3)
  expect(ids()).toEqual([9])
})

it('keeps a change when an answer arrives that was asked for before it', async () => {
  const { asked, pages } = open()
  await asked[0]!.answer([1, 2], 1)
  pages.load()
  // Changed while the reload is under way, so its answer may predate the change and must not undo
  // it.
  pages.change({ id: 2, isLiked: true })
  await asked[1]!.answer([1, 2], 1)
  expect(pages.rows).toEqual([{ id: 1 }, { id: 2, isLiked: true }])
  // This request is made after the change, so its answer is the newer one and counts in full:
  // `isLiked` disappears.
  pages.load()
  await asked[2]!.answer([1, 2], 1)
  expect(pages.rows).toEqual([{ id: 1 }, { id: 2 }])
})
