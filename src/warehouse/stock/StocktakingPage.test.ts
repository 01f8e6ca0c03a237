/*
 * Runs the page of one stocktaking with a fake service, a router in memory and the device's
 * storage. Typed counts are sent after a delay, and the ones not yet saved are kept in storage
 * under `stocktaking-7`, by product id. The tests play through what can come between typing and
 * saving: late, refused or missing answers, a closed page, another window and a colleague who
 * finishes first. Those with delays switch to fake timers before `open`, so that the page's timers
 * are fake as well.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createMemoryHistory, createRouter } from 'vue-router'
import { expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { storage } from '@/platform/storage'
import { fakeService, type Reply } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import StocktakingPage from './StocktakingPage.vue'

const SHEET = 'GET api/v2/owner/stocktaking/7'
const COUNT = 'PUT api/v2/owner/stocktaking/7/upsert-product'
const FINISH = 'POST api/v2/owner/stocktaking/7/finish'
/**
 * The stock of 5 is what a count is compared with.
 */
const product = (id: number, name: string, category: string | null) => ({
  ...{ id, name, category, price: 2, sum: 5, dotypos_unit: 'Piece' },
})
const products = [product(1, 'Bar', 'Snacks'), product(2, 'Water', 'Drinks'), product(3, 'Deposit', null)]
const finished = { status: 'finished', finished_at: '2026-12-20 10:00:00' }
/**
 * The service's answer for an open stocktaking without counts. What a test passes in replaces
 * fields of the stocktaking, but not the products or categories beside it.
 */
const sheet = (stocktaking = {}) => ({
  data: {
    stocktaking: {
      id: 7,
      status: 'created',
      finished_at: null,
      purchase_price_type: 'last',
      products: [],
      ...stocktaking,
    },
    categories: ['Snacks', 'Drinks', null],
    products,
  },
})

/**
 * A test's answers are spread last, so they replace the defaults for the same call. An answer may
 * be a function, which lets a test reply differently from one request to the next.
 */
async function open(answers: Parameters<typeof fakeService>[0] = {}) {
  const sent = fakeService({ [SHEET]: sheet(), [COUNT]: {}, ...answers })
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/gym/warehouse/stocktakings/:id', component: StocktakingPage }],
  })
  await router.push('/gym/warehouse/stocktakings/7')
  const page = mount(StocktakingPage, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  const rows = () => page.findAll('.counting tbody tr')
  const row = (name: string) => rows().find((one) => one.text().includes(name))!
  return {
    page,
    row,
    names: () => rows().map((one) => one.get('strong').text()),
    type: (name: string, text: string) => row(name).get('input').setValue(text),
    // Presses the button that begins finishing and then the one that confirms it. The buttons are
    // looked for in the whole document. The result tells whether the request was really sent,
    // since the page can refuse to finish.
    async finish() {
      for (const text of ['Finalize the stocktaking', 'Perform stocktaking']) {
        const buttons = [...document.querySelectorAll('button')]
        buttons.find(({ textContent }) => textContent.trim() === text)!.click()
        await flushPromises()
      }
      return sent.some(({ call }) => call === FINISH)
    },
    counts: () => sent.filter(({ call }) => call === COUNT).map(({ body }) => body),
  }
}

it('saves each count on its own, and a late answer doesn’t bring an older one back', async () => {
  vi.useFakeTimers()
  let answerLate = () => {}
  // The second answer stays open until `answerLate` is called. It is a sheet without counts, as it
  // was before anything was typed.
  const answers = [sheet(), new Promise<Reply>((resolve) => (answerLate = () => resolve(sheet())))]
  const { row, type, counts } = await open({ [SHEET]: () => answers.shift()! })
  await type('Bar', '12')
  await vi.advanceTimersByTimeAsync(300)
  await type('Water', '2,5')
  // A count of 2.5 against the stock of 5 is a difference of -2.5.
  expect(row('Water').text()).toContain('(-2.5)')
  // Asks for the sheet again while the counts are still unsaved. This request gets the late
  // answer.
  bus.emit('initItems')
  await vi.advanceTimersByTimeAsync(500)
  expect(counts()).toEqual([
    { product_id: 1, final_state: '12' },
    { product_id: 2, final_state: '2.5' },
  ])
  answerLate()
  await flushPromises()
  expect(row('Bar').get('input').element.value).toBe('12')
  // This text marks a product that is counted, so the late sheet has removed neither the count nor
  // its state.
  expect(row('Bar').text()).toContain('To be determined')
  expect(row('Deposit').text()).toContain('Not included in stocktaking')
})

it('shows the price type that is stored, also after another one was refused', async () => {
  const statuses = [422, 200]
  const { page } = await open({ 'PUT api/v2/owner/stocktaking/7': () => ({ status: statuses.shift() }) })
  // Both rounds choose "avg". The first is refused with 422, so the stored "last" is shown again,
  // and the second is accepted.
  for (const shown of ['Last price', 'Average price']) {
    page.getComponent({ name: 'VSelect' }).vm.$emit('update:modelValue', 'avg')
    await flushPromises()
    expect(page.get('.v-select').text()).toContain(shown)
  }
})

it('leaves a product out when its count is cleared, and marks a count that is refused or can’t be read', async () => {
  vi.useFakeTimers()
  const { row, type, counts } = await open({
    // The service refuses 7000 alone, so the other marked texts are held back by the page itself.
    [COUNT]: ({ body }) => ({ status: (body as { final_state: string }).final_state === '7000' ? 422 : 200 }),
  })
  for (const text of ['0', '', '0', ' ', '7,000', 'many', '1e3', '-5']) {
    await type('Bar', text)
    await vi.advanceTimersByTimeAsync(500)
    await flushPromises()
    const isIncluded = row('Bar').text().includes('To be determined')
    // Only "0" counts as included. The texts longer than one character are those with a mark,
    // while a single blank is the same as a cleared field.
    expect([isIncluded, row('Bar').find('button').exists()]).toEqual([text === '0', text.length > 1])
  }
  // "7,000" is read as 7000 and sent. "many", "1e3" and "-5" never reach the service.
  expect(counts()).toEqual(['0', '', '0', '', '7000'].map((final_state) => ({ product_id: 1, final_state })))
  expect(row('Bar').get('button').attributes('aria-label')).toBe('Allowed range: 0 – …')
  // The last text was not saved, so it is still kept on the device as it was typed.
  expect(storage.getLocal('stocktaking-7')).toEqual({ 1: '-5' })
})

it('shows only the products without a category, or all products', async () => {
  const { page, names } = await open()
  expect(names()).toEqual(['Bar', 'Deposit', 'Water'])
  // Clears the chosen categories. The deposit has none, so it remains.
  await page.get('[aria-label="Delete all"]').trigger('click')
  await flushPromises()
  expect(names()).toEqual(['Deposit'])
  await page.get('[aria-label="Select all"]').trigger('click')
  await flushPromises()
  expect(names()).toHaveLength(3)
})

it('shows all counted products once it is finished, also those of hidden categories', async () => {
  const counted = products.map((one) => ({ ...one, pivot: { id: one.id, final_state: '4', count_change: '-1' } }))
  // The last answer is the finished sheet, which brings the counts along. The ones before it are
  // still open.
  const answers = [sheet(), sheet(), sheet({ ...finished, products: counted })]
  const { page, finish } = await open({ [SHEET]: () => answers.shift()!, [FINISH]: {} })
  await page.get('[aria-label="Delete all"]').trigger('click')
  await finish()
  // The `s` flag lets the dots run across line breaks, so this checks the order as well.
  expect(page.get('.records-table').text()).toMatch(/Bar.*Deposit.*Water/s)
  expect(page.findAll('.v-chip--selected')).toHaveLength(3)
})

it('lists the counts that were not saved before somebody else finished the stocktaking', async () => {
  storage.setLocal('stocktaking-7', { 2: '4' })
  const { page, counts } = await open({ [SHEET]: sheet(finished) })
  expect(page.get('.v-alert').text()).toContain('Water 4')
  await page.get('.v-alert button').trigger('click')
  // Closing the alert drops the kept count, and it isn't sent to a stocktaking that is finished.
  expect([storage.getLocal('stocktaking-7'), counts()]).toEqual([undefined, []])
})

it('keeps the count that another window of this desk was still sending when this one finished', async () => {
  const answers = [sheet(), sheet(), sheet(finished)]
  const { page, finish } = await open({
    [SHEET]: () => answers.shift()!,
    // Writes to the storage in the middle of the request, as another window of the same device
    // would. Finishing must therefore not clear counts that it doesn't know of.
    [FINISH]() {
      storage.setLocal('stocktaking-7', { 2: '4' })
      return {}
    },
  })
  await finish()
  expect(page.get('.v-alert').text()).toContain('Water 4')
  expect(storage.getLocal('stocktaking-7')).toEqual({ 2: '4' })
})

it('finishes without the count of a product that was deleted meanwhile, but not without the others', async () => {
  vi.useFakeTimers()
  const counted = [{ ...products[1], pivot: { id: 2, final_state: '3' } }]
  const left = { data: { ...sheet({ products: counted }).data, products: products.slice(1) } }
  const answers = [sheet()]
  const { type, finish } = await open({
    // After the first load the sheet comes without the bar, whose count is refused with 404.
    [SHEET]: () => answers.shift() ?? left,
    [COUNT]: ({ body }) => ({ status: (body as { product_id: number }).product_id === 1 ? 404 : 200 }),
    [FINISH]: {},
  })
  await type('Bar', '3')
  await type('Water', 'many')
  await vi.advanceTimersByTimeAsync(500)
  await flushPromises()
  // The unreadable count of the water holds finishing back. Once it is 3, the bar's unsaved count
  // is no obstacle, since its product is gone from the sheet.
  expect(await finish()).toBe(false)
  await type('Water', '3')
  expect(await finish()).toBe(true)
})

// "12.00" is the same number as the kept 12, so it is no colleague's change and the count is sent
// again. With "10" nothing is sent: the field shows 10, and the alert lists the 12.
it.each([
  ['', ['12'], false],
  ['12.00', ['12'], false],
  ['10', [], true],
])(
  'sends the count of a closed page again when the service has "%s", but never replaces a colleague’s',
  async (has, sent, isLate) => {
    vi.useFakeTimers()
    // The service never answers the first page, so its count is still unsaved when the page is
    // closed.
    const closed = await open({ [COUNT]: () => new Promise(() => {}) })
    await closed.type('Bar', '12')
    closed.page.unmount()
    await flushPromises()
    const counted = has ? [{ ...products[0], pivot: { id: 1, final_state: has } }] : []
    // A second `open` has a fake service of its own, so `counts` holds what this page has sent.
    const { page, row, counts } = await open({ [SHEET]: sheet({ products: counted }) })
    await vi.advanceTimersByTimeAsync(500)
    await flushPromises()
    expect(counts().map((body) => (body as { final_state: string }).final_state)).toEqual(sent)
    expect(row('Bar').get('input').element.value).toBe(isLate ? has : '12')
    expect(page.find('.v-alert').exists() && page.get('.v-alert').text().includes('Bar 12')).toBe(isLate)
    if (isLate) await page.get('.v-alert button').trigger('click')
    // The storage ends up empty either way: by the saved count, or by closing the alert.
    expect(storage.getLocal('stocktaking-7')).toBeUndefined()
  },
)

it('keeps a newer count on the device when only the one before it was saved', async () => {
  vi.useFakeTimers()
  let answer = () => {}
  const { type } = await open({ [COUNT]: () => new Promise((resolve) => (answer = () => resolve({}))) })
  await type('Bar', '12')
  await vi.advanceTimersByTimeAsync(500)
  await type('Bar', '13')
  // No time has passed since 13 was typed, so this answers the request with 12. Clearing the
  // storage now would lose the newer count.
  answer()
  await flushPromises()
  expect(storage.getLocal('stocktaking-7')).toEqual({ 1: '13' })
})

it('finds a scanned product before the products for sale have loaded', async () => {
  // The sheet's products have no barcode, so the match comes from the answer to this other
  // request.
  const water = { ...products[1], identification: '2000012340000' }
  const { row } = await open({ 'POST api/v2/manager/products/goods_and_ingredients': { data: { products: [water] } } })
  await typeCode('2000012340000')
  await flushPromises()
  // A scan leads to the field where the product's count is typed.
  expect(document.activeElement).toBe(row('Water').get('input').element)
})
