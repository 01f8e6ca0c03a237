import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { useConfirmation } from './confirmation'

const anna = { name: 'Anna' }
const boris = { name: 'Boris' }
type Person = typeof anna

let sent: { name: string; finish: () => Promise<unknown>; refuse: () => Promise<unknown> }[]
const remove = ({ name }: Person) =>
  new Promise<void>((resolve, reject) =>
    sent.push({
      name,
      finish: () => (resolve(), flushPromises()),
      refuse: () => (reject(new Error('refused')), flushPromises()),
    }),
  )
const names = () => sent.map(({ name }) => name)

beforeEach(() => {
  sent = []
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

it('lets a second question be confirmed while the first action runs, and closes each when it is done', async () => {
  const deletion = useConfirmation(remove)
  deletion.ask(anna)
  deletion.confirm()
  deletion.confirm()
  expect(names()).toEqual(['Anna'])

  deletion.isOpen = false // a click beside the dialog
  deletion.ask(boris)
  await sent[0]!.finish()
  expect([deletion.isOpen, deletion.item]).toEqual([true, boris])
  deletion.confirm()
  expect(names()).toEqual(['Anna', 'Boris'])
  await sent[1]!.finish()
  expect(deletion.isOpen).toBe(false)
})

it.each([
  [{}, true],
  [{ closesOnFailure: true }, false],
])('with %j a refused action is reported, and its question stays open: %s', async (options, isOpen) => {
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const deletion = useConfirmation(remove, options)
  deletion.ask(anna)
  deletion.confirm()
  await sent[0]!.refuse()
  expect([deletion.isOpen, told.mock.calls.length]).toEqual([isOpen, 1])

  deletion.ask(anna)
  deletion.confirm()
  expect(names()).toEqual(['Anna', 'Anna'])
})

it('removes the notice of a failure when the next try goes well, also after the list has loaded again', async () => {
  const overcome = vi.fn()
  bus.on('overcome', overcome)
  const act = vi.fn().mockRejectedValueOnce(new Error('refused')).mockResolvedValue({})
  const deletion = useConfirmation<{ id: number }>(act)
  for (const id of [1, 2, 1]) {
    deletion.ask({ id })
    await deletion.confirm()
    expect(overcome).toHaveBeenCalledTimes(act.mock.calls.length === 3 ? 1 : 0)
  }
})
