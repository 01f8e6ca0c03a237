import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { fakeService, type Reply, type Request } from '@/../tests/fakeService'
import { useActivityLog } from './useActivityLog'

const CALL = 'POST api/v2/owner/stats/activities'
const page = (name: string, next: string | null = null, prev: string | null = null): Reply => ({
  data: { activities: { data: [{ id: name }], next_cursor: next, prev_cursor: prev }, total: 45 },
})

async function open(answer: (request: Request) => Reply | Promise<Reply>) {
  vi.setSystemTime(new Date('2026-12-20T12:00:00'))
  const sent = fakeService(Object.fromEntries([CALL, `${CALL}?cursor=second`].map((call) => [call, answer])))
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  await router.push('/gym/stats/log')
  let log!: ReturnType<typeof useActivityLog>
  mount(
    defineComponent(() => ((log = useActivityLog()), () => null)),
    { global: { plugins: [router] } },
  )
  await flushPromises()
  return { log, sent, router }
}

it('stays on its page when the next one fails to load, and changes the address only once that has loaded', async () => {
  const replies = [page('first', 'second'), { status: 422 }, page('next', null, 'first')]
  const { log, sent, router } = await open(() => replies.shift()!)
  expect(sent[0]).toMatchObject({
    call: CALL,
    body: { date_from: '2026-12-13', date_to: '2026-12-20', staff_account_id: null },
  })
  log.turnTo('second')
  await flushPromises()
  expect(log.log.data).toMatchObject({ data: [{ id: 'first' }], next_cursor: 'second', pages: 3 })
  expect(router.currentRoute.value.query.cursor).toBeUndefined()

  log.turnTo('second')
  await flushPromises()
  expect(log.log.data).toMatchObject({ data: [{ id: 'next' }], next_cursor: null })
  expect(router.currentRoute.value.query.cursor).toBe('second')
})

it('begins with the first page for another member of the staff, also while a page is loading', async () => {
  const answers: ((reply: Reply) => void)[] = []
  const { log, sent, router } = await open(() => new Promise((resolve) => answers.push(resolve)))
  answers[0]!(page('first', 'second'))
  await flushPromises()
  log.turnTo('second')
  await flushPromises()
  log.list.staff = 2
  await flushPromises()
  answers[2]!(page('of the manager'))
  answers[1]!(page('next'))
  await flushPromises()
  expect(sent.at(-1)).toMatchObject({ call: CALL, body: { staff_account_id: 2 } })
  expect(log.log.data).toMatchObject({ data: [{ id: 'of the manager' }] })
  expect(router.currentRoute.value.query).toEqual({ staff: '2' })
})
