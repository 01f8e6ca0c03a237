import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { useRoot } from '@/store'
import type { Gym } from '@/store/gyms'
import { fakeService, type Reply } from '../../tests/fakeService'
import { typeCode } from '../../tests/typeCode'
import { useNewCode } from './useNewCode'

const LOOK_UP = 'POST api/v2/manager/clients/uuid/check'
const READ = 'POST api/v1/reader/pip/iron-vole/1042/manual'
const members: Reply = { data: { client: { id: 5, user: { name: 'Eva' } }, beeps: [] } }
const nobodys: Reply = { status: 404 }

/** A field whose codes the service looks up, one answer after the other. */
function open(former = '') {
  Object.assign(useRoot(), { myGym: { uuid: 'iron-vole' } as Gym, hearsPushes: true })
  const answers: ((reply: Reply) => void)[] = []
  const sent = fakeService({ [LOOK_UP]: () => new Promise((resolve) => answers.push(resolve)), [READ]: {} })
  const text = ref(former)
  mount(defineComponent(() => (useNewCode((code) => (text.value = code), { held: () => text.value }), () => h('i'))))
  return {
    text,
    isIn: () => sent.some(({ call }) => call === READ),
    answer: (index: number, reply: Reply) => (answers[index]!(reply), flushPromises()),
  }
}

it.each([
  ['a new code stands there at once', '', nobodys, ['1042', '1042', false]],
  ['a member’s card is taken back', '', members, ['1042', '', true]],
  ['a new code replaces what stood there', '0042', nobodys, ['0042', '1042', false]],
  ['a member’s card replaces nothing', '0042', members, ['0042', '0042', true]],
] as const)('%s', async (_, former, reply, [atOnce, afterwards, comesIn]) => {
  const { text, answer, isIn } = open(former)
  await typeCode('1042')
  expect(text.value).toBe(atOnce)
  await answer(0, reply)
  expect([text.value, isIn()]).toEqual([afterwards, comesIn])
})

it('keeps the later of two codes in whatever order they are answered, and the former code in an outage', async () => {
  const { text, answer } = open('0042')
  await typeCode('1001')
  await typeCode('1002')
  await answer(1, nobodys)
  await answer(0, nobodys)
  expect(text.value).toBe('1002')
  await typeCode('1003')
  await answer(2, { status: 503 })
  expect(text.value).toBe('1002')
})

it('a member’s card replaces nothing, even if the service is slow to recognise it', async () => {
  vi.useFakeTimers()
  const { text, answer, isIn } = open('0042')
  await typeCode('1042')
  await vi.advanceTimersByTimeAsync(30_000)
  await answer(0, members)
  expect([text.value, isIn()]).toEqual(['0042', true])
})
