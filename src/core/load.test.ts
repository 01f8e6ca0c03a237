import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useLoad } from './load'

/** A service whose answers come when the test says so. */
function slowService() {
  const requests: { question: unknown; answer: (text: string) => Promise<unknown>; fail: () => Promise<unknown> }[] = []
  const ask = (question: unknown) =>
    new Promise<string>((resolve, reject) => {
      requests.push({
        question,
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
  await requests[1]!.answer('sales of Tuesday')
  expect([sales.data, sales.loading]).toEqual(['sales of Wednesday', false])

  day.value = 'Thursday'
  await flushPromises()
  day.value = undefined
  await flushPromises()
  await requests[3]!.fail()
  expect([sales.data, sales.loading, sales.failure, requests.length]).toEqual([undefined, false, undefined, 4])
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
  list.load()
  await requests[2]!.fail()
  expect(list.data).toBe('second page')

  page.value = 3
  await flushPromises()
  await requests[3]!.fail()
  expect([list.data, list.failure]).toEqual([undefined, new Error('down')])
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

  list.load()
  await requests[2]!.answer('new')
  expect([list.data, list.failure]).toEqual(['new', undefined])
})

it('shows something also when reloads are asked for faster than they are answered', async () => {
  const { requests, ask } = slowService()
  const list = useLoad(ask)
  list.load()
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
  list.data = 'pushed'
  await requests[0]!.answer('without the push')
  await requests[1]!.answer('with the push')
  expect(list.data).toBe('with the push')
})
