/*
 * Checks the helpers around the HTTP client: building paths, completing records, reading refusals
 * and telling outages from answers. Most tests send a request through the real interceptors to a
 * fake service, then look at the error or at `fetchLoggedUser` on the bus. The last one is mainly
 * a matter for the type checker.
 */
import { expect, it, vi } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import { bus } from './bus'
import { bytes } from './downloads'
import { bodyOf, complete, errorsOf, http, isOutage, keysOf, path, type Blank } from './http'

it('keeps every value in its place of a path', () => {
  expect(path`clients/${'a/b?c#d'}/x?search=${'50 % & more'}&page=${2}`).toBe(
    'clients/a%2Fb%3Fc%23d/x?search=50%20%25%20%26%20more&page=2',
  )
  // Percent-encoding leaves dots alone, so `..` would climb to another address. After a question
  // mark it is plain text and may stay.
  expect(() => path`clients/${'..'}/delete`).toThrow()
  expect(path`search?&search=${'..'}`).toBe('search?&search=..')
})

it.each([
  [500, false],
  [422, false],
  [404, false],
  [401, true],
  [403, true],
  [501, true],
  [503, true],
  ['silence', true],
])('after %s loads the signed-in user again: %s', async (status, looks) => {
  // Silence counts as 599. Above 500 every status triggers the check, but 500 itself doesn't.
  fakeService({ 'GET x': status === 'silence' ? 'silence' : { status: Number(status) } })
  let looked = false
  bus.on('fetchLoggedUser', () => (looked = true))
  await expect(http.get('x')).rejects.toThrow()
  expect(looked).toBe(looks)
})

it('completes what records lack, and leaves their values alone', () => {
  interface Answer {
    cards: { id: number; products: number[]; owner: { name: string; email?: string } }[]
    total: number
  }
  // Only null and absent values are replaced, so the empty name of card 2 stays. The empty list as
  // owner of card 3 spreads to nothing and takes the blank's name.
  const sent = {
    cards: [
      { id: 1, products: null, owner: null },
      { id: 2, products: [7], owner: { name: '' } },
      { id: 3, products: [], owner: [] }, // the service writes an empty map like this
    ],
  }
  // The single entry of `cards` is the pattern for each card. It adds no card to a list that is
  // empty or null.
  const blank: Blank<Answer> = { cards: [{ products: [], owner: { name: '-' } }], total: 0 }
  expect(complete(sent as unknown as Answer, blank)).toEqual({
    cards: [
      { id: 1, products: [], owner: { name: '-' } },
      { id: 2, products: [7], owner: { name: '' } },
      { id: 3, products: [], owner: { name: '-' } },
    ],
    total: 0,
  })
  expect(complete({ cards: null } as unknown as Answer, blank).cards).toEqual([])
  expect(complete(null as unknown as Answer, blank)).toEqual({ cards: [], total: 0 })
})

it('checks whether the service is down when an answer takes long', async () => {
  vi.useFakeTimers()
  let answer = () => {}
  // Each request puts its own resolver into `answer`, so the test decides when the service
  // replies.
  fakeService({ 'GET x': () => new Promise((resolve) => (answer = () => resolve({}))) })
  const look = vi.fn()
  bus.on('fetchLoggedUser', look)

  const asked = http.get('x')
  await vi.advanceTimersByTimeAsync(9_000)
  expect(look).not.toHaveBeenCalled()
  // Now 11 s have passed, and the timer of 10 s has fired once while the request is still open.
  await vi.advanceTimersByTimeAsync(2_000)
  expect(look).toHaveBeenCalledOnce()
  answer()
  await asked

  const second = http.get('x')
  await vi.advanceTimersByTimeAsync(1_000)
  answer()
  await second
  // The second answer came after 1 s and cleared its timer, so even a minute later there is no
  // further check.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(look).toHaveBeenCalledOnce()
})

// A lone message counts only when the service has refused the request itself. A 500 is a breakdown
// and a 419 an old token, so their messages are held back.
it.each([
  [422, { message: 'Invalid', errors: { name: ['Taken'] } }, { name: ['Taken'] }],
  [422, { message: 'The card is blocked' }, [['The card is blocked']]],
  [500, { message: 'SQLSTATE' }, undefined],
  [419, { message: 'CSRF token mismatch.' }, undefined],
  [422, {}, undefined],
])('reads the messages of a refusal: %i %j', async (status, data, messages) => {
  fakeService({ 'GET x': { status, data } })
  expect(errorsOf(await http.get('x').catch((error) => error))).toEqual(messages)
})

const page = '<!doctype html><title>Maintenance</title>'
// The same body can mean different things: an empty answer to a question is an outage, while a
// change may be answered with nothing or a bare word. `acts` makes a GET a change, and
// `changesNothing` makes a POST a question. A requested file may itself be a web page, so its
// content isn't judged.
it.each([
  ['a page in place of data', 'get', {}, page, true],
  ['half an answer', 'get', {}, '{"clients":[{"id":1', true],
  ['nothing at all', 'get', {}, '', true],
  ['nothing for a list that is asked for by POST', 'post', { changesNothing: true }, '', true],
  ['a page in place of a saved record', 'post', {}, page, true],
  ['a saved record without a word', 'post', {}, '', false],
  ['a check-in with a bare word', 'post', {}, 'OK', false],
  ['a door that opens without a word', 'get', { acts: true }, '', false],
  ['a right password without a word', 'post', { harmless: true }, '', false],
  ['a file', 'get', bytes, page, false],
  ['a page of the firewall', 'get', {}, page, true, 403],
  ['a sign-in that is over', 'get', {}, { message: 'Unauthenticated.' }, false, 401],
])('knows whether this is an outage: %s', async (_, method, options, data, isOut, status = 200) => {
  fakeService({ [`${method.toUpperCase()} x`]: { status, data } })
  // `outcome` is the response or the error. For a response `isOutage` gives false, as it has no
  // error status.
  const outcome = await http.request({ method, url: 'x', ...options }).catch((error) => error)
  expect(isOutage(outcome)).toBe(isOut)
})

it('refuses to compile a list of keys that lacks one', () => {
  // The type checker does the work here: an expected error that doesn't occur is itself reported
  // as an error.
  const keysOfSupplier = keysOf<{ name: string; phone: string }>()
  // @ts-expect-error: what was typed as the phone number would never be sent
  keysOfSupplier(['name'])
  // The keys come back in the caller's order, which is the order in which an action takes its
  // values.
  expect(keysOfSupplier(['phone', 'name'])).toEqual(['phone', 'name'])
  // @ts-expect-error: the same, without a type for the body
  bodyOf(['name'], ['Eva', '+421 920 000 001'])
})
