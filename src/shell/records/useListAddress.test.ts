/*
 * Drives lists through a router with its history in memory, to check that list and address stay in
 * step. The first two groups call `addressOfList` directly; the others mount a table in a
 * `PageTab` through `open`, change `list.list` as fields would, and compare `asked()`, the
 * question for the service, with `address()`. `open` fills the shared `router` and `list`, so it
 * has to run before either is used.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { storage } from '@/platform/storage'
import PageTab from '@/shell/page/PageTab.vue'
import { addressOfList } from './listAddress'
import type { Sort } from './columns'
import { useListAddress } from './useListAddress'

const newest: Sort[] = [{ key: 'created_at', order: 'desc' }]
/**
 * The usual value decides how a text is read: `tickets` as a list, `hidden` as a boolean, and
 * `trainer`, being null, as a number where possible.
 */
const filters = { kind: 'type', tickets: [] as (string | number)[], trainer: null as number | null, hidden: false }

// Commas part the values before they are decoded, so `Tea%2C 10%25 off,7` gives two: "Tea, 10%
// off" and the number 7.
it.each<[Record<string, string>, object]>([
  [{}, {}],
  [
    { search: 'Anna', kind: 'template', tickets: '4,7', page: '3', rows: '30' },
    { search: 'Anna', kind: 'template', tickets: [4, 7], page: 3, count: 30 },
  ],
  [
    { tickets: 'enters', trainer: '5', hidden: 'true', sort: 'users.name' },
    { tickets: ['enters'], trainer: 5, hidden: true, sort: [{ key: 'users.name', order: 'asc' }] },
  ],
  [{ tickets: 'Tea%2C 10%25 off,7' }, { tickets: ['Tea, 10% off', 7] }],
  [{ sort: '' }, { sort: [] }],
])('the address %j stands for the list %j, and the list for the address', (address, shown) => {
  const { read, write } = addressOfList(
    () => ({ search: '', ...filters }),
    newest,
    () => 10,
  )
  const list = { search: '', ...filters, sort: newest, page: 1, count: 10, ...shown }
  expect(read(address)).toEqual(list)
  expect(JSON.parse(JSON.stringify(write(list)))).toEqual(address)
})

// Negative or unreadable numbers become 0, which gives way to page 1 or the usual 10 rows. 1.5 is
// cut to 1, and 1e9 rows are held to 100.
it.each<Record<string, string>>([{ page: '-2' }, { page: 'x' }, { page: '1.5', rows: '-1' }, { rows: '1e9' }])(
  'never asks for an impossible page, whatever the address says: %j',
  (address) => {
    const { page, count } = addressOfList(
      () => ({}),
      [],
      () => 10,
    ).read(address)
    expect([page, count <= 100 && count > 0]).toEqual([1, true])
  },
)

let router: Router
let list: ReturnType<typeof useListAddress<typeof filters>>

async function open(address: string, isOpen = ref(true)) {
  const table = defineComponent(() => {
    list = useListAddress({ name: 'clients', sort: newest, filters })
    return () => null
  })
  const page = () => h(PageTab, { isOpen: isOpen.value }, () => h(table))
  router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  // Has to come before mounting: `useListAddress` reads the query and remembers the path while it
  // is set up.
  await router.push(address)
  return mount(page, { global: { plugins: [router] } })
}
const address = () => router.currentRoute.value.fullPath
const asked = () => list.question()

beforeEach(() => void vi.useFakeTimers())

it('asks for the first page when typing pauses, and writes the search into the address', async () => {
  await open('/clients?navigation=list&page=3&rows=5')
  expect(asked()).toMatchObject({ page: 3, count: 5 })
  list.list.search = 'an'
  await vi.advanceTimersByTimeAsync(200)
  list.list.search = 'anna'
  await vi.advanceTimersByTimeAsync(299)
  // The second entry, 200 ms after the first, starts the 300 ms anew, so nothing is asked yet. The
  // page is 1 already, since a sync watcher resets it with each change of the search.
  expect([asked().search, list.list.page]).toEqual(['', 1])
  await vi.advanceTimersByTimeAsync(1)
  // `navigation` stays because a list replaces only its own keys in the query; `rows` goes
  // together with the page number.
  expect([asked().search, asked().page, address()]).toEqual(['anna', 1, '/clients?navigation=list&search=anna'])

  list.list.search = ''
  await flushPromises()
  expect([asked().search, address()]).toEqual(['', '/clients?navigation=list'])

  list.list.search = 'eva'
  list.ask() // Enter
  expect(asked().search).toBe('eva')
})

it('turns the page at once, but asks only once for several choices', async () => {
  await open('/clients')
  list.list.page = 2
  await flushPromises()
  expect([asked().page, address()]).toEqual([2, '/clients?page=2&rows=10'])
  list.list.tickets = ['enters']
  await vi.advanceTimersByTimeAsync(400)
  list.list.tickets = ['enters', 'period']
  await vi.advanceTimersByTimeAsync(499)
  // A filter with several values waits 500 ms, and the second choice restarted that after 400 ms.
  expect(asked().tickets).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect([asked().tickets, asked().page]).toEqual([['enters', 'period'], 1])
  expect(list.isNarrowed.value).toBe(true)
  list.widen()
  await flushPromises()
  expect([address(), list.isNarrowed.value]).toEqual(['/clients', false])
})

it('follows a link to the open page, but no link to another one', async () => {
  await open('/clients?search=anna')
  list.list.search = 'typed on'
  await router.push('/clients?search=eva&page=4&rows=30')
  expect(asked()).toMatchObject({ search: 'eva', page: 4, count: 30 })
  // Long enough for the pause after "typed on" to end, had the link not cancelled it.
  await vi.advanceTimersByTimeAsync(1000)
  expect([list.list.search, address()]).toEqual(['eva', '/clients?search=eva&page=4&rows=30'])

  list.list.search = 'late'
  await router.push('/products?page=2')
  await vi.advanceTimersByTimeAsync(1000)
  // The list still asks for "late" itself, from page 1, but leaves the address alone, as the path
  // is no longer the one it was set up with.
  expect([asked().page, address()]).toEqual([1, '/products?page=2'])
})

it('ignores the address while another tab is open, and follows it when its own tab opens', async () => {
  const isOpen = ref(true)
  await open('/sales?date=today', isOpen)
  isOpen.value = false
  await router.push('/sales?page=4&rows=5')
  list.list.search = 'typed before'
  await vi.advanceTimersByTimeAsync(1000)
  expect([asked().page, address()]).toEqual([1, '/sales?page=4&rows=5'])
  isOpen.value = true
  await flushPromises()
  // When last shown, the address named no page. Now it says page 4, which counts as news and
  // replaces the search typed meanwhile.
  expect(asked()).toMatchObject({ search: '', page: 4, count: 5 })
})

it('keeps a filter that has changed while its tab was hidden, as a period does at midnight', async () => {
  const isOpen = ref(true)
  await open('/stats?tab=visitors&kind=23.12.', isOpen)
  isOpen.value = false
  await router.push('/stats?tab=products&kind=23.12.')
  list.list.kind = '24.12.'
  await flushPromises()
  isOpen.value = true
  await router.push('/stats?tab=visitors&kind=23.12.')
  await flushPromises()
  // The address says 23.12. just as when the list was last shown, so it brings no news: the list's
  // own 24.12. wins and is written over it.
  expect([asked().kind, address()]).toEqual(['24.12.', '/stats?tab=visitors&kind=24.12.'])
})

it('follows a usual value that changes, unless another value was chosen', async () => {
  const today = ref('2026-12-23')
  let history: ReturnType<typeof useListAddress<{ day: string }>>
  const table = () => (history = useListAddress({ filters: () => ({ day: today.value }) }))
  await open('/history?day=2026-12-23')
  mount({ setup: table, render: () => null }, { global: { plugins: [router] } })
  today.value = '2026-12-24'
  await flushPromises()
  expect([history!.question().day, address()]).toEqual(['2026-12-24', '/history'])
  history!.list.day = '2026-12-01'
  await flushPromises()
  today.value = '2026-12-25'
  await flushPromises()
  // On the 24th the list moved along because its day equalled the former usual one. The 1st
  // doesn't equal it, so it stays and is written out.
  expect([history!.question().day, address()]).toEqual(['2026-12-01', '/history?day=2026-12-01'])
})

it('does not undo the period that another list of the page writes at the same moment', async () => {
  let period: ReturnType<typeof useListAddress<{ day: string }>>
  const head = () => (period = useListAddress({ filters: { day: 'today' } }))
  await open('/payments?day=yesterday&page=2&rows=10')
  mount({ setup: head, render: () => null }, { global: { plugins: [router] } })
  period!.list.day = 'today'
  await nextTick()
  // The other list's navigation is still under way, so the route still says "yesterday". This
  // write has to build on the query being written, or it would bring that day back.
  list.list.page = 1
  await flushPromises()
  expect([period!.question().day, asked().page, address()]).toEqual(['today', 1, '/payments'])
})

it('remembers the chosen number of rows, not the one of a link', async () => {
  await open('/clients?page=2&rows=100')
  // Reading a link fills the count without changing the preferred one; only a later change of
  // `list.count` reaches the storage.
  expect([asked().count, storage.get('defaultPaginationItemsPerPage-clients')]).toEqual([100, undefined])
  list.list.count = 30
  await flushPromises()
  expect(storage.get('defaultPaginationItemsPerPage-clients')).toBe(30)
})
