import { openReceipt } from '../accounts'
import { done, refuse, takes, type Call, type Routes } from '../calls'
import { specialCards, specialEntries, type Entry } from '../demo/special-cards'
import type { Gym } from '../gyms'
import { find, remove } from '../lists'
import { registerVisit } from '../multisport'
import { accountOfEntry, currentEntry, entriesOf, letIn, letOut } from '../special-cards'
import { newId } from '../time'

const PATH = 'api/v2/owner/special-cards'
const DESK = 'api/v2/manager/special-cards/:id'

const cardOf = ({ gym, params }: Call) => find(specialCards(gym), params.id!)

const ENTRY = ['products_or_multisport', 'products_only', 'multisport_only', 'open']

/** Each function has options of its own. */
function checkOptions({ gym, body: { action, options } }: Call) {
  if (action === 'lock_point:master') return
  const fits =
    action === 'lock_point:entry' ? ENTRY.includes(options) : gym.lockerGroups.some(({ id }) => id === options)
  if (!fits) refuse({ options: ['Choose what the card does.'] })
}

function receiptOf(gym: Gym, entry: Entry) {
  const receipt = accountOfEntry(gym, entry)
  return receipt ? { id: receipt.id, products: receipt.products } : null
}

function record(gym: Gym, entry: Entry) {
  const { id, card_id, inout, method, data, linked, created_at } = entry
  return {
    id,
    inout,
    method,
    data,
    created_at,
    special_card: { name: specialCards(gym).find((card) => card.id === card_id)?.name ?? 'Deleted card' },
    receipt: receiptOf(gym, entry),
    link: linked?.id ?? null,
    linked: linked && { inout: linked.inout, created_at: linked.created_at, method: linked.method },
  }
}

export default {
  [`GET ${PATH}`]: ({ gym }) => ({ special_cards: specialCards(gym) }),
  [`DELETE ${PATH}/:id`]: ({ gym, params }) => {
    remove(specialCards(gym), params.id!)
    return done('Deleted')
  },
  [`POST ${PATH}`]: takes('name! uuid action! options mandatory_products', (call) => {
    const { gym, body } = call
    checkOptions(call)
    const isKnown = [...specialCards(gym), ...gym.clients].some(({ uuid }) => uuid === body.uuid)
    if (!body.uuid || isKnown) refuse({ uuid: [body.uuid ? 'This card is in use already.' : 'Read a card first.'] })
    specialCards(gym).push({ id: newId(), ...body })
    return done('Created')
  }),
  [`PUT ${PATH}/:id`]: takes('name! action! options mandatory_products', (call) => {
    checkOptions(call)
    Object.assign(cardOf(call), call.body)
    return done()
  }),

  'GET api/v2/manager/special-card-entries/:date': ({ gym, params }) => ({
    special_card_entries: specialEntries(gym)
      .filter(({ created_at }) => created_at.startsWith(params.date!))
      .map((entry) => record(gym, entry)),
  }),

  [`GET ${DESK}/status`]: (call) => {
    const card = cardOf(call)
    const entries = entriesOf(call.gym, card).map((entry) => ({ id: entry.id, receipt: receiptOf(call.gym, entry) }))
    return { special_card: { ...card, entries }, status: currentEntry(call.gym, card) ? 'in_use' : 'open' }
  },

  [`POST ${DESK}/unlock-and-handle`]: takes('products multisport_service_uuid multisport_card_number type', (call) => {
    const { gym, body } = call
    const card = cardOf(call)
    if (currentEntry(gym, card)) refuse({ special_card: ['Somebody is inside with this card.'] })
    if (body.type === 'multisport') {
      const { visitUUID } = registerVisit(gym, body.multisport_card_number, body.multisport_service_uuid)
      letIn(gym, card, { method: 'multisport', data: { multisport_identifier: visitUUID } })
      return { data: null }
    }
    const products = gym.products
      .filter(({ id }) => body.products.includes(id))
      .map(({ id, name, price }) => ({ id, name, price, count: 1, discount: 0 }))
    const entry = letIn(gym, card, {})
    const receipt = openReceipt(gym, 'special_card', entry.id, { products, special_card: { name: card.name } })
    entry.receipt_id = receipt.id
    return { data: { id: receipt.id } }
  }),

  [`GET ${DESK}/release`]: (call) => {
    const entry = currentEntry(call.gym, cardOf(call)) ?? refuse({ special_card: ['Nobody uses this card.'] })
    if (accountOfEntry(call.gym, entry)?.products.length) refuse({ receipt: ['The account has to be closed first.'] })
    letOut(call.gym, entry, 'manual')
    return done()
  },
} satisfies Routes
