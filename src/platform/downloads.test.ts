/*
 * Checks how a download gets its file name and what people are told when it fails. The requests go
 * to a fake service, and the phone's plugins are replaced by spies, so nothing is written or
 * opened. What happens on the phone is observed through the bus, since `download` doesn't wait for
 * it.
 */
import { expect, it, vi } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import { bridge } from './bridge'
import { bus } from './bus'
import { bytes, download, fileName, type NameRule } from './downloads'
import { errorsOf, http } from './http'

// A name that the rule can't find falls back to the part after `filename=`, then to "download".
// The path is cut off after decoding: `..%5C..%5Cstart%00up.bat` becomes `..\..\start`, a NUL and
// `up.bat`, which leaves `startup.bat`.
it.each<[rule: NameRule, header: string, name: string]>([
  ['after filename=', 'attachment; filename="price list.csv"', 'price list.csv'],
  ['after filename=', `attachment; filename=list.csv; filename*=utf-8''cenn%C3%ADk.csv`, 'list.csv'],
  ['dated', 'attachment; filename=products.xlsx', 'Sun Dec 20 2026 products.xlsx'],
  ['dated', 'attachment; filename="products.xlsx"', 'Sun Dec 20 2026 products.xlsx'],
  ['quoted', 'attachment; filename="sales 12.xlsx"', 'sales 12.xlsx'],
  ['quoted', 'attachment; filename=sales.xlsx', 'sales.xlsx'],
  ['encoded', `attachment; filename="x.csv"; filename*=utf-8''invent%C3%BAra.csv`, 'inventúra.csv'],
  ['encoded', 'attachment; filename="stock.csv"', 'stock.csv'],
  ['after filename=', 'attachment; filename="../../etc/passwd"', 'passwd'],
  ['encoded', `attachment; filename*=utf-8''..%5C..%5Cstart%00up.bat`, 'startup.bat'],
  ['after filename=', 'attachment; filename=".."', 'download'],
  ['after filename=', 'attachment', 'download'],
])('names a file by the rule "%s" from %s', (rule, header, name) => {
  // The rule "dated" puts today's date in front, so the clock stands still. Months count from 0:
  // 11 is December.
  vi.useFakeTimers({ now: new Date(2026, 11, 20, 12) })
  expect(fileName(header, rule)).toBe(name)
})

it('hands over the messages of a refused download, which come as bytes', async () => {
  // With `responseType: 'blob'` a refusal is a Blob as well. `download` parses it and puts the
  // result back into the same error, where `errorsOf` finds it.
  const refusal = new Blob([JSON.stringify({ errors: { from: ['Choose a day'] } })])
  fakeService({ 'GET api/v2/export': { status: 422, data: refusal } })
  const error = await download('quoted', http.get('api/v2/export', bytes)).catch((reason) => reason)
  expect(errorsOf(error)).toEqual({ from: ['Choose a day'] })
})

it('reports a file that the phone could not write, though the download itself went well', async () => {
  vi.spyOn(bridge, 'isNativePlatform', 'get').mockReturnValue(true)
  const writeFile = vi.fn().mockRejectedValue(new Error('no space'))
  vi.spyOn(bridge, 'filesystem', 'get').mockReturnValue({ writeFile } as never)
  // Subscribed before the download starts, because the failed write is reported on the bus and
  // never rejects `download`.
  const told = new Promise((resolve) => bus.on('notifyActionError', resolve))
  const file = { data: new Blob(['a,b']), headers: { 'content-disposition': 'attachment; filename="sales.csv"' } }
  fakeService({ 'GET api/v2/export': file })

  await download('quoted', http.get('api/v2/export', bytes))
  expect(await told).toEqual([])
  // The plugin takes base64 without the `data:…,` prefix of a data URL, hence `btoa`.
  expect(writeFile).toHaveBeenCalledWith(
    expect.objectContaining({ path: 'KVRMyGym/sales.csv', data: btoa('a,b'), recursive: true }),
  )
})

it('says where a file is that no app on the phone can open', async () => {
  vi.spyOn(bridge, 'isNativePlatform', 'get').mockReturnValue(true)
  vi.spyOn(bridge, 'filesystem', 'get').mockReturnValue({ writeFile: async () => ({ uri: 'file:///x' }) } as never)
  // This failure is caught separately: the file has been saved by then, so a success with its
  // place is reported.
  vi.spyOn(bridge, 'fileOpener', 'get').mockReturnValue({ open: () => Promise.reject(new Error('no app')) } as never)
  const told = new Promise((resolve) => bus.on('notifyActionSuccess', resolve))
  const headers = { 'content-disposition': 'attachment; filename="sales.csv"' }
  fakeService({ 'GET api/v2/export': { data: new Blob(['a,b']), headers } })
  await download('quoted', http.get('api/v2/export', bytes))
  expect(await told).toEqual([[expect.stringMatching(/documents: KVRMyGym\/sales.csv$/)]])
})
