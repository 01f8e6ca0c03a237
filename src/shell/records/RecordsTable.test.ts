/*
 * Mounts the table over a source whose data, loading and failure the tests change by hand, and
 * reads the rows back as the texts of their first cells. Most tests drive it as a person would, by
 * clicks and typing, both with all rows at hand and with one page from the service. The order of
 * sorting is also tested directly, without a table.
 */
import { mount } from '@vue/test-utils'
import { createRouter, createMemoryHistory } from 'vue-router'
import { AxiosError } from 'axios'
import { expect, it, vi } from 'vitest'
import { h, nextTick, reactive, ref } from 'vue'
import { storage } from '@/platform/storage'
import { nextSort, sorted, type Column } from './columns'
import RecordsTable from './RecordsTable.vue'

interface Drink {
  id: number
  name: string
  price: string | null
}
/**
 * The prices are chosen for the sorting: as text `10.00` would come before `2.00`, and one is
 * missing.
 */
const drinks: Drink[] = [
  { id: 1, name: 'Čaj', price: '2.00' },
  { id: 2, name: 'Voda', price: '10.00' },
  { id: 3, name: 'Džús', price: null },
]
const columns: Column<Drink>[] = [
  { key: 'name', text: 'name' },
  { key: 'price', text: 'price', holds: 'amount' },
]

/**
 * Mounts the table with some props and slots. `onFailure` becomes the error handler of the app, so
 * that a test can count the errors Vue catches.
 */
function show(
  props: object = {},
  slots: Record<string, () => unknown> = {},
  { data = drinks, onFailure = undefined as (() => void) | undefined } = {},
) {
  // Reactive, so that a test can change the source after mounting and see the table follow.
  const source = reactive({
    data: data as Drink[] | undefined,
    loading: false,
    failure: undefined as unknown,
    load: vi.fn(),
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const table = mount(RecordsTable, {
    props: { source, columns, ...props } as never,
    slots: slots as never,
    global: { plugins: [router], config: { errorHandler: onFailure } },
    attachTo: document.body,
  })
  // Leaves out the placeholder rows, which stand in a body of their own while the table waits.
  const names = () => table.findAll('tbody:not(.records-waiting) td:first-child').map((cell) => cell.text())
  return { source, table, names }
}

it('finds without accents and case, sorts numbers by their size and what is missing last, and pages', async () => {
  const { table, names } = show({ searchText: 'search', choices: [2, -1], count: 2 })
  expect(names()).toEqual(['Čaj', 'Voda'])

  // The first click sorts the prices up, the second down. `Džús` has no price and stays last in
  // either direction, so it is alone on the second page.
  await table.findAll('.records-sort')[1]!.trigger('click')
  await table.findAll('.records-sort')[1]!.trigger('click')
  expect(names()).toEqual(['Voda', 'Čaj'])

  await table.find('[aria-label="Next page"]').trigger('click')
  expect(names()).toEqual(['Džús'])

  // The second page is open and holds only `Džús`, yet `Čaj` is found: the search covers all rows,
  // and its result is shown from the start.
  await table.find('input').setValue('caj')
  expect(names()).toEqual(['Čaj'])
  await table.find('input').setValue('nothing')
  expect(names()).toEqual([])
  // The button empties the search but keeps the sorting, so `Voda` is still first.
  await table.get('.no-results button').trigger('click')
  expect(names()).toEqual(['Voda', 'Čaj'])
})

it('shows that it waits, failed or is empty, and keeps the rows through a reload', async () => {
  const { source, table, names } = show({ empty: 'What the bar sells' })
  Object.assign(source, { loading: true })
  await table.vm.$nextTick()
  expect(names()).toHaveLength(3)

  // Loading alone left the three rows in place; only without data do placeholders appear.
  Object.assign(source, { data: undefined })
  await table.vm.$nextTick()
  expect(table.findAll('.records-waiting tr')).toHaveLength(10)

  Object.assign(source, { loading: false, failure: new Error('down') })
  await table.vm.$nextTick()
  await table.get('.load-failed button').trigger('click')
  expect(source.load).toHaveBeenCalledOnce()

  // The fifth argument of `AxiosError` is the response, and its status 403 gets a text of its own
  // instead of the general one.
  Object.assign(source, { failure: new AxiosError('', '', undefined, null, { status: 403 } as never) })
  await table.vm.$nextTick()
  expect(table.get('.load-failed').text()).toContain('You do not have permission to do this')

  Object.assign(source, { data: [], failure: undefined })
  await table.vm.$nextTick()
  expect(table.text()).toContain('What the bar sells')
})

it('opens a record by its row, and leaves the buttons in it alone', async () => {
  const onOpen = vi.fn()
  const { table } = show({ onOpen }, { actions: () => h('button', 'Delete') })
  // The click bubbles from the button up to the row, which must not take it for its own.
  await table.get('tbody .record-actions button').trigger('click')
  expect(onOpen).not.toHaveBeenCalled()
  await table.get('tbody td:nth-child(2)').trigger('click')
  await table.get('.record-name').trigger('click')
  // Exactly two calls: the name lies inside the row, and a click on it must not open the record
  // twice.
  expect(onOpen.mock.calls).toEqual([[drinks[0]], [drinks[0]]])
})

it('leaves paging, sorting and searching to the service when it sends only one page', async () => {
  // `total` says that the service has already cut the page, so the three rows are shown as they
  // come, though page 2 is asked for.
  const { table, names } = show({ total: 40, searchText: 'search', page: 2 })
  expect(names()).toEqual(['Čaj', 'Voda', 'Džús'])
  await table.find('input').setValue('x')
  await table.find('[aria-label="Next page"]').trigger('click')
  expect(names()).toHaveLength(3)
  // Typing goes back to page 1, as a search gives another list, and the button then leads to 2.
  // With ten rows to a page, that one begins at 11, whatever number of rows has come.
  expect([table.emitted('update:search'), table.emitted('update:page')]).toEqual([[['x']], [[1], [2]]])
  expect(table.text()).toContain('11 - 20 of 40')
})

it('keeps all rows when one record lacks a value: only its cell stays empty', async () => {
  type Sort = Drink & { sort: { name: string } }
  // Throws for a record without `sort`. It serves both as the column's value and in the slot of
  // its cell.
  const sortOf = (row: Drink) => (row as Sort).sort.name
  const onFailure = vi.fn()
  const { source, table, names } = show(
    { columns: [...columns, { key: 'sort', text: 'type', value: sortOf }], searchText: 'search' },
    { sort: (({ row }: { row: Drink }) => sortOf(row)) as () => unknown },
    { data: [], onFailure },
  )
  source.data = [drinks[0]!, { ...drinks[1]!, sort: { name: 'Soft' } } as Sort]
  await nextTick()
  expect(names()).toEqual(['Čaj', 'Voda'])
  expect(table.findAll('td:last-child').map((cell) => cell.text())).toEqual(['', 'Soft'])
  expect(onFailure).toHaveBeenCalledOnce()

  // `Soft` stands only in the column whose value fails for `Čaj`, so the search has to get past
  // that row.
  await table.find('input').setValue('soft')
  expect(names()).toEqual(['Voda'])
})

it('remembers how many rows a page has, for each list', async () => {
  const { table } = show({ name: 'drinks' })
  await table.get('select').setValue('30')
  // The name of the list is part of the key, which keeps lists apart, and the select's text `30`
  // is stored as a number.
  expect(storage.get('defaultPaginationItemsPerPage-drinks')).toBe(30)
})

it('sorts up, down and not at all', () => {
  const once = nextSort([], 'name')
  const twice = nextSort(once, 'name')
  expect([once, twice, nextSort(twice, 'name')]).toEqual([
    [{ key: 'name', order: 'asc' }],
    [{ key: 'name', order: 'desc' }],
    [],
  ])
  // Slovak order puts `Č` before `D`; by character codes `Čaj` would come last.
  expect(sorted(drinks, columns, once, 'sk').map(({ name }) => name)).toEqual(['Čaj', 'Džús', 'Voda'])
})

it('keeps a row whose menu is open when a new record moves it to the next page', async () => {
  // Marks the menu of record 2 as open by `aria-expanded`. `isOpen` is declared below, but read
  // only when the slot is drawn.
  const button = ({ row }: { row: Drink }) =>
    h('button', { 'aria-haspopup': 'menu', 'aria-expanded': String(row.id === 2 && isOpen.value) })
  const isOpen = ref(true)
  const { source, names } = show({ total: 9 }, { actions: button as () => unknown })
  const juice = { id: 4, name: 'Mušt', price: null }
  // The new record pushes `Voda` off the page, but its menu is open, so the row stays, after those
  // that were sent.
  source.data = [juice, drinks[0]!]
  await nextTick()
  expect(names()).toEqual(['Mušt', 'Čaj', 'Voda'])
  isOpen.value = false
  await nextTick()
  // The same rows in a new array, as from another load: with the menu closed, nothing holds `Voda`
  // any more.
  source.data = [juice, drinks[0]!]
  await nextTick()
  expect(names()).toEqual(['Mušt', 'Čaj'])
})
