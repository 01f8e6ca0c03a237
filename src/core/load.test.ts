/*
 * Checks useLoad and steadyQuestion against two kinds of service. slowService leaves each request
 * open until the test answers or fails it, so answers can come in any order; its `requests` are in
 * the order of asking. fakeService answers through `http`, for the cases that turn on a status, on
 * retries or on the bus. Where waiting matters, fake timers are advanced by hand, and where the
 * end of a screen matters, useLoad runs in an effectScope that the test stops.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { fakeService, type Reply } from '../../tests/fakeService'
import { bus } from '@/platform/bus'
import { http } from '@/platform/http'
import { useBackup } from '@/store/backup'
import { useAction } from './action'
import { tellFailure } from './failures'
import { steadyQuestion, useLoad } from './load'

/** A service whose answers come when the test says so. */
function slowService() {
  const requests: { question: unknown; answer: (text: string) => Promise<unknown>; fail: () => Promise<unknown> }[] = []
  const ask = (question: unknown) =>
    new Promise<string>((resolve, reject) => {
      requests.push({
        question,
        // Resolves first, then returns a promise that waits for the pending callbacks, so a test
        // that awaits it sees what useLoad has made of the answer.
        answer: (text) => (resolve(text), flushPromises()),
        fail: () => (reject(new Error('down')), flushPromises()),
      })
    })
  return { requests, ask }
}

it('drops late answers to an older question, and never shows them under the new one', async () => {
  const { requests, ask } = slowService()
  const day = ref<string | undefined>('Monday')
  const sales = useLoad(ask, { question: () => day.value })
  await requests[0]!.answer('sales of Monday')

  day.value = 'Tuesday'
  await flushPromises()
  expect([sales.data, sales.loading]).toEqual([undefined, true])
  day.value = 'Wednesday'
  await flushPromises()
  await requests[2]!.answer('sales of Wednesday')
  // Each change of the question uses up a number before its request gets the next. Tuesday's
  // request is 4, and the change to Wednesday has set `shown` to 5, so this late answer is
  // dropped.
  await requests[1]!.answer('sales of Tuesday')
  expect([sales.data, sales.loading]).toEqual(['sales of Wednesday', false])

  day.value = 'Thursday'
  await flushPromises()
  day.value = undefined
  await flushPromises()
  // Taking the question away has raised `newest` from 8 to 9 without a request. The failure of
  // request 8 is therefore ignored, and four requests remain the total.
  await requests[3]!.fail()
  expect([sales.data, sales.loading, sales.failure, requests.length]).toEqual([undefined, false, undefined, 4])
})

it('does not reload all lists when a list that is loaded by POST gets no answer: it would go on forever', async () => {
  // Once more than one request is recorded, the answer never comes: a loop would show as a wrong
  // count instead of keeping the test busy forever.
  const sent = fakeService({ 'POST list': () => (sent.length > 1 ? new Promise(() => {}) : { status: 504 }) })
  // useLoad sets `changesNothing` on the request's config before it calls onFailure, so the mark
  // is there by the time tellFailure runs.
  const list = useLoad(() => http.post('list'), { onFailure: tellFailure })
  bus.on('initItems', list.load)
  await flushPromises()
  expect([sent.length, Boolean(list.failure)]).toEqual([1, true])
})

it('keeps the rows of a list until the next ones come, but never under a question that failed', async () => {
  const { requests, ask } = slowService()
  const page = ref(1)
  const list = useLoad(ask, { question: () => page.value, keepsFormer: true })
  await requests[0]!.answer('first page')
  page.value = 2
  await flushPromises()
  expect([list.data, list.loading]).toEqual(['first page', true])
  await requests[1]!.answer('second page')
  // The same question again: the answer for page 2 has set `isFormer` to false, so this failure
  // leaves the rows alone.
  list.load()
  await requests[2]!.fail()
  expect(list.data).toBe('second page')

  // Now the rows of page 2 stand under the question for page 3, `isFormer` is true, and the
  // failure empties them.
  page.value = 3
  await flushPromises()
  await requests[3]!.fail()
  expect([list.data, list.failure]).toEqual([undefined, new Error('down')])
})

it('keeps the rows of a page for the next one, but not for another day', async () => {
  const { requests, ask } = slowService()
  const question = ref({ day: 'Monday', page: 1 })
  const list = useLoad(ask, {
    question: () => question.value,
    keepsFormer: (asked, former) => asked.day === former.day,
  })
  await requests[0]!.answer('Monday, first page')
  question.value = { day: 'Monday', page: 2 }
  await flushPromises()
  expect(list.data).toBe('Monday, first page')
  // keepsFormer compares with the question just before, Monday's page 2, although the rows on show
  // are still those of page 1.
  question.value = { day: 'Tuesday', page: 1 }
  await flushPromises()
  expect(list.data).toBeUndefined()
})

it('loads nothing again for a steady question when only something else has changed', async () => {
  const { requests, ask } = slowService()
  const filter = ref({ kinds: ['drinks'], page: 1 })
  useLoad(ask, { question: steadyQuestion(() => [filter.value.kinds]) })
  // A new array with equal contents: steadyQuestion hands back its former object, so the watcher
  // in useLoad sees no change and only the page has moved.
  filter.value = { kinds: ['drinks'], page: 2 }
  await flushPromises()
  filter.value = { kinds: ['drinks', 'towels'], page: 2 }
  await flushPromises()
  expect(requests.map(({ question }) => question)).toEqual([[['drinks']], [['drinks', 'towels']]])
})

it('keeps the data through a failed reload, and tells the failure until one succeeds', async () => {
  const { requests, ask } = slowService()
  const onFailure = vi.fn()
  const list = useLoad(ask, { onFailure })
  await requests[0]!.answer('old')

  list.load()
  await requests[1]!.fail()
  expect([list.data, list.loading, list.failure]).toEqual(['old', false, new Error('down')])
  expect(onFailure).toHaveBeenCalledOnce()

  // Asking the same question again does not clear `failure`; only the answer does.
  list.load()
  await requests[2]!.answer('new')
  expect([list.data, list.failure]).toEqual(['new', undefined])
})

it('shows data even when reloads are asked for faster than they are answered', async () => {
  const { requests, ask } = slowService()
  const list = useLoad(ask)
  list.load()
  // The requests are numbered 2, 3 and 4 here. When 2 is answered, 3 is already out, but `shown`
  // is still 1, so the data appear while `loading` stays true.
  await requests[0]!.answer('first')
  expect([list.data, list.loading]).toEqual(['first', true])
  list.load()
  await requests[2]!.answer('third')
  await requests[1]!.answer('second')
  expect([list.data, list.loading]).toEqual(['third', false])
})

it('asks again when the screen changed the data while an answer was on its way', async () => {
  const { requests, ask } = slowService()
  const list = useLoad(ask)
  // Setting the data during a load moves `shown` to 3 and sends request 3. The answer to request 2
  // may lack the push and is dropped; the next one is accepted.
  list.data = 'pushed'
  await requests[0]!.answer('without the push')
  expect(list.data).toBe('pushed')
  await requests[1]!.answer('with the push')
  expect(list.data).toBe('with the push')
})

it('counts as renewed also by the answer to a later request, and throws when it could not be loaded', async () => {
  const { requests, ask } = slowService()
  const list = useLoad(ask)
  await requests[0]!.answer('old')
  const renewed = list.renew().then(() => list.data)
  list.load()
  // A newer request is out, so this failure is not recorded. renew() goes on waiting until
  // `loading` is false, which the next answer brings about.
  await requests[1]!.fail()
  await requests[2]!.answer('new')
  expect(await renewed).toBe('new')

  // The expectation is attached before the request fails, otherwise the rejection could be
  // reported as unhandled.
  const failed = expect(list.renew()).rejects.toThrow('down')
  await requests[3]!.fail()
  await failed
})

it('neither tells of a failure nor asks again once its screen is gone', async () => {
  const { requests, ask } = slowService()
  const onFailure = vi.fn()
  const scope = effectScope()
  const list = scope.run(() => useLoad(ask, { onFailure }))!
  // Stopping the scope sets `isOver`: the failure then returns before onFailure, and load() finds
  // no question to ask.
  scope.stop()
  await requests[0]!.fail()
  await list.load()
  expect([onFailure.mock.calls.length, requests.length]).toEqual([0, 1])
})

describe('data that an outage has kept back', () => {
  // Takes a function rather than a reply, so a test can change its `answer` later and the next
  // retry gets the new one.
  const loadNotes = (answer: () => Reply) => {
    const sent = fakeService({ 'GET notes': answer })
    const onFailure = vi.fn()
    const scope = effectScope()
    const notes = scope.run(() => useLoad(async () => (await http.get('notes')).data, { onFailure }))!
    return { sent, onFailure, scope, notes }
  }
  beforeEach(() => void vi.useFakeTimers())

  it.each([500, 429])(
    'are asked for again by themselves, ever less often, and the failure is told once (%i)',
    async (status) => {
      let answer: Reply = { status }
      const { sent, onFailure, notes } = loadNotes(() => answer)
      await vi.advanceTimersByTimeAsync(10_000)
      expect(sent).toHaveLength(3)
      await vi.advanceTimersByTimeAsync(10 * 60_000)
      // Three requests in ten seconds would make about 180 in ten minutes at a steady pace, so
      // staying below 30 shows that the pauses grow.
      expect(sent.length).toBeLessThan(30)

      answer = { data: ['Towels'] }
      // The pauses must not grow without limit: even after ten minutes of failures the next retry
      // has to come within these thirty seconds.
      await vi.advanceTimersByTimeAsync(30_000)
      expect([notes.data, notes.failure, onFailure.mock.calls.length]).toEqual([['Towels'], undefined, 1])
      const { length } = sent
      await vi.advanceTimersByTimeAsync(10 * 60_000)
      expect(sent).toHaveLength(length)
    },
  )

  it('are asked for again at once when the outage ends', async () => {
    let answer: Reply = 'silence'
    const { sent, notes } = loadNotes(() => answer)
    useBackup().serverStatus = 599
    await vi.advanceTimersByTimeAsync(10 * 60_000)
    // While the service counts as down the retries rest. The next request comes from the change of
    // `serverStatus` below, without any time being advanced.
    expect(sent).toHaveLength(1)
    answer = { data: ['Towels'] }
    useBackup().serverStatus = 200
    await flushPromises()
    expect(notes.data).toEqual(['Towels'])
  })

  it.each([403, 404, 422])('are not asked for again after a refusal (%i)', async (status) => {
    const { sent } = loadNotes(() => ({ status }))
    await vi.advanceTimersByTimeAsync(10 * 60_000)
    expect(sent).toHaveLength(1)
  })

  it('have their failure told once more if the service then refuses them', async () => {
    let answer: Reply = { status: 500 }
    const { onFailure } = loadNotes(() => answer)
    await vi.advanceTimersByTimeAsync(500)
    // The retry now meets an error that isn't worth retrying. That is told even though `isRetry`
    // is true, while a second 500 would have been passed over.
    answer = { status: 404 }
    await vi.advanceTimersByTimeAsync(10_000)
    expect(onFailure.mock.calls.map(([error]) => error.response.status)).toEqual([500, 404])
  })

  it('are not asked for any more once the screen has closed', async () => {
    const { sent, scope } = loadNotes(() => ({ status: 500 }))
    // The screen closes before the 500 arrives, so useLoad returns before it plans a retry.
    scope.stop()
    await vi.advanceTimersByTimeAsync(10 * 60_000)
    expect(sent).toHaveLength(1)
  })
})

it('waits for a pause in typing, except for the first text or after Enter, and stops with the screen', async () => {
  vi.useFakeTimers()
  const { requests, ask } = slowService()
  const text = ref<string | undefined>()
  const scope = effectScope()
  const found = scope.run(() => useLoad(ask, { question: () => text.value, wait: 300 }))!
  // Waiting for nextTick lets the watcher run after each text; otherwise `a` and `an` would reach
  // it as one change.
  const type = async (typed: string | undefined) => {
    text.value = typed
    await nextTick()
  }
  const asked = () => requests.map(({ question }) => question)

  await type('a')
  await type('an')
  expect([asked(), found.loading]).toEqual([['a'], true])
  // Restarts the pause, so `an` is never asked. It takes the full 300 ms from here, not from the
  // text before.
  await type('ann')
  vi.advanceTimersByTime(299)
  expect(asked()).toEqual(['a'])
  vi.advanceTimersByTime(1)
  expect(asked()).toEqual(['a', 'ann'])

  await type('anna')
  // What Enter does: load() clears the running timer and asks at once, so `anna` is not asked a
  // second time when the 300 ms are over.
  found.load()
  vi.advanceTimersByTime(300)
  expect(asked()).toEqual(['a', 'ann', 'anna'])

  await type('anna b')
  // Emptying the text cancels the wait for `anna b` and makes `x` a first text again, which is
  // asked without a pause. `xy` has to wait, and the end of the scope cancels it.
  await type(undefined)
  await type('x')
  await type('xy')
  scope.stop()
  vi.advanceTimersByTime(300)
  expect(asked()).toEqual(['a', 'ann', 'anna', 'x'])
})

it('leaves the notice about a stopped press when the data come by themselves, until the press has gone well', async () => {
  vi.useFakeTimers()
  // The opening load takes the first reply and the press the second; later requests get the new
  // rows.
  const answers: Reply[] = [{ data: ['old'] }, { status: 503 }]
  const sent = fakeService({ 'GET list': () => answers.shift() ?? { data: ['new'] }, 'PUT list': {} })
  const overcome = vi.fn()
  bus.on('overcome', overcome)
  const list = useLoad(() => http.get('list'))
  await flushPromises()
  const press = useAction(async () => {
    await list.renew()
    await http.put('list')
  })
  await press.run()
  // Long enough for a retry to bring the new rows and clear `failure`. The press is still undone,
  // though, so `overcome` must not have been sent.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([list.data?.data, list.failure, overcome.mock.calls.length]).toEqual([['new'], undefined, 0])

  await press.run()
  // One PUT in all: the first press stopped at renew() and never got that far.
  expect([sent.filter(({ call }) => call === 'PUT list').length, overcome.mock.calls.length]).toEqual([1, 1])
})
