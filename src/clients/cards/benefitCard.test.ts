import { expect, it, vi } from 'vitest'
import { fakeService } from '../../../tests/fakeService'
import { bus } from '@/platform/bus'
import { http } from '@/platform/http'
import type { Client } from '@/store/clients'
import { useBenefitCard } from './benefitCard'

const OUTAGE = 'We are currently having a problem connecting to our servers'
const NOT_LINKED = 'This identifier is not assigned to a client'
const FORBIDDEN = 'You do not have permission to do this'
const TAKEN = 'The card is assigned to another client'

type Kind = 'multisport' | 'up_balansea'
type Status = number | 'silence'

it.each<[Kind, act: 'test' | 'link', Status, event: string, text: string]>([
  ['multisport', 'test', 200, 'notifyActionSuccess', 'The card is successfully assigned'],
  ['multisport', 'test', 404, 'notifyActionWarning', NOT_LINKED],
  ['multisport', 'test', 503, 'notifyActionError', OUTAGE],
  ['multisport', 'test', 'silence', 'notifyActionError', OUTAGE],
  ['multisport', 'link', 422, 'notifyActionWarning', TAKEN],
  ['multisport', 'link', 503, 'notifyActionError', OUTAGE],
  ['up_balansea', 'test', 422, 'notifyActionWarning', NOT_LINKED],
  ['up_balansea', 'test', 403, 'notifyActionError', FORBIDDEN],
])('%s: to %s a card that is answered by %s tells %s: %s', async (kind, act, status, event, text) => {
  const told = vi.fn()
  bus.on('*', (name, payload) => name.startsWith('notify') && told(name, payload))
  const client = { id: 5, tickets_with_foreign: act === 'test' ? [{ [kind]: {} }] : [] } as unknown as Client
  fakeService({
    'GET card': status === 'silence' ? status : { status },
    'GET api/v2/manager/clients/5': { data: { client } },
  })
  const ask = () => http.get('card')

  const card = useBenefitCard(kind, () => client, ask, ask)
  card.isOpen = true
  await card.take('4711')
  expect(told.mock.calls).toEqual([[event, [[text]]]])
  expect(card.isOpen, 'a card that could not be linked can be tried again').toBe(act === 'link')
})
