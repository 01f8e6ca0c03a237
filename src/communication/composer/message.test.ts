/*
 * Pins down the rules for writing a message that need no screen: the estimated SMS price, when a
 * draft is complete, how picked files are merged, and how clients with equal names are told apart.
 */
import { expect, it } from 'vitest'
import { addFiles, estimateSms, isComplete, tellApart, type Draft } from './message'

// The rows sit on both sides of each step: 305 characters take 2 SMS and leave 459 - 305 = 154,
// while 306 take a third. Beyond 459 the remainder stays at 0.
it.each([
  [0, 0, 0, 459],
  [159, 1, 0.06, 300],
  [160, 2, 0.12, 299],
  [305, 2, 0.12, 154],
  [306, 3, 0.18, 153],
  [500, 3, 0.18, 0],
])('%i characters take %i SMS', (length, count, price, remaining) =>
  expect(estimateSms('x'.repeat(length))).toEqual({ count, price, remaining }),
)

it.each<[Partial<Draft>, boolean]>([
  [{ type: 'all_clients' }, true],
  [{ type: 'all_clients', text: '' }, false],
  [{ type: '', clients: [3] }, false],
  [{ type: 'selected_clients', categories: [1] }, false],
  [{ type: 'selected_clients', clients: [3] }, true],
  [{ type: 'selected_categories', clients: [3] }, false],
  [{ type: 'clients_from_csv' }, false],
  [{ type: 'clients_from_csv', csv_emails_file: new File([], 'emails.csv') }, true],
])('%j can be checked: %s', (given, isReady) => {
  // The defaults have a text but no recipients, so each row states only what decides its result.
  const draft = { text: '<p>Hello</p>', clients: [], categories: [], csv_emails_file: null, ...given }
  expect(isComplete(draft as unknown as Draft)).toBe(isReady)
})

it('adds files to those picked before, and replaces one that has the same name', () => {
  const [plan, former, newer] = ['plan.pdf', 'prices.pdf', 'prices.pdf'].map((name) => new File([], name))
  expect(addFiles([plan!, former!], [newer!])).toEqual([plan, newer])
  // Picking nothing clears the files picked before.
  expect(addFiles([plan!], [])).toEqual([])
})

it('adds the e-mail address to names that several clients have', () => {
  const clients = [
    { id: 1, name: 'Eva Malá', email: 'eva@mail.example' },
    { id: 2, name: 'Eva Malá', email: null },
    { id: 3, name: 'Ján Veľký', email: 'jan@mail.example' },
  ]
  expect(tellApart(clients).map(({ name }) => name)).toEqual(['Eva Malá (eva@mail.example)', 'Eva Malá', 'Ján Veľký'])
})
