/*
 * Runs `useKnownPerson` on a reactive form without any component, with fake timers in place of the
 * wait for typing. Each test types or picks somebody, lets the search answer through `typed`, and
 * compares the form with what it held before. What matters is that data filled in for one person
 * disappears with them, while a card or name from elsewhere stays.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { fakeService } from '../../../tests/fakeService'
import { newClient } from './clientForm'
import { useKnownPerson } from './useKnownPerson'

const CHECK = 'POST api/v2/manager/clients/email/check'
/**
 * The second uuid is one that `isMadeUp` recognises, so that person brings a name but no card.
 */
const people: Record<string, { user: { name: string }; uuid: string }> = {
  'eva@mail.example': { user: { name: 'Eva Malá' }, uuid: 'ab' },
  'jan@mail.example': { user: { name: 'Ján Dlhý' }, uuid: 'kavoro-5' },
}
const check = ({ body }: { body: unknown }) => ({ data: { client: people[(body as { email: string }).email] ?? null } })
/**
 * Passes the 300 ms of the debounce, then lets the answer arrive.
 */
const typed = async () => {
  await vi.advanceTimersByTimeAsync(300)
  await flushPromises()
}

beforeEach(() => void vi.useFakeTimers())

function open() {
  const values = reactive(newClient('421', false))
  return { values, known: useKnownPerson(values, () => true) }
}

it('fills in the person who has the e-mail address, and takes everything back when it changes', async () => {
  fakeService({ [CHECK]: check })
  const { values, known } = open()
  known.typeName('Evka')
  known.typeEmail('eva@mail.example')
  await typed()
  expect([known.foundBy, values.name, values.uuid]).toEqual(['email', 'Eva Malá', 'ab'])

  known.typeEmail('jan@mail.example')
  // Nothing is awaited before this check: the former person is taken out at the keystroke, and
  // "Evka", remembered when the form was filled in, returns.
  expect([known.foundBy, values.name, values.uuid]).toEqual([null, 'Evka', null])
  await typed()
  expect([values.name, values.uuid]).toEqual(['Ján Dlhý', null])
})

// A card read before is never replaced by the person's "ab"; one read afterwards differs from
// "ab", and only the uuid that was filled in is taken out.
it('keeps a card that was read before or after the person was found', async () => {
  fakeService({ [CHECK]: check })
  const before = open()
  before.values.uuid = 'read'
  before.known.typeEmail('eva@mail.example')
  await typed()
  before.known.typeEmail('')
  expect(before.values.uuid).toBe('read')

  const after = open()
  after.known.typeEmail('eva@mail.example')
  await typed()
  after.values.uuid = 'read'
  after.known.typeEmail('')
  expect(after.values.uuid).toBe('read')
})

it('drops the late answer to an older address', async () => {
  // Holds back the answer for Eva until the test calls this, after the second address has been
  // answered.
  let answer = () => {}
  fakeService({
    [CHECK]: async (request) => {
      if ((request.body as { email: string }).email === 'eva@mail.example')
        await new Promise<void>((resolve) => (answer = resolve))
      return check(request)
    },
  })
  const { values, known } = open()
  known.typeEmail('eva@mail.example')
  await typed()
  known.typeEmail('nobody@mail.example')
  await typed()
  answer()
  await flushPromises()
  expect([known.foundBy, values.name, known.checkingEmail]).toEqual([null, '', false])
})

it('looks up nothing about a person picked from the franchise, and removes them with the name', async () => {
  const sent = fakeService({})
  const { values, known } = open()
  known.pick({ user: { name: 'Eva Malá', email: 'eva@mail.example' }, card_number: '7', uuid: 'ab' })
  await typed()
  // Picking sets `foundBy` and starts no search, so no request is made even after the wait.
  expect([known.foundBy, values.email, values.uuid, sent]).toEqual(['name', 'eva@mail.example', 'ab', []])
  known.typeName('')
  await typed()
  expect([known.foundBy, values.email, values.uuid, sent]).toEqual([null, '', null, []])
})

it('finds a person again when a typing mistake is undone, unless the field was emptied', async () => {
  const sent = fakeService({ [CHECK]: check })
  const { values, known } = open()
  known.typeEmail('eva@mail.example')
  await typed()
  known.typeEmail('eva@mail.example0')
  known.typeEmail('eva@mail.example')
  // Still one request: the same text brings back the remembered person at once.
  expect([known.foundBy, values.name, values.uuid, sent.length]).toEqual(['email', 'Eva Malá', 'ab', 1])

  // Replaces the remembered person, who can now be found again by name only.
  known.pick({ user: { name: 'Eva Malá', email: null }, card_number: null, uuid: 'cd' })
  known.typeName('Eva Malá0')
  known.typeName('Eva Malá')
  expect([known.foundBy, values.uuid]).toEqual(['name', 'cd'])
  // An empty field forgets the person, since the same name typed anew may mean somebody else.
  known.typeName('')
  known.typeName('Eva Malá')
  expect([known.foundBy, values.uuid]).toEqual([null, null])
})
