import { done, numberOf, refuse, takes, type Call, type Routes } from '../calls'
import { find, named, remove } from '../lists'
import { cashRegisters, moveCash } from '../till'
import { day as today, newId } from '../time'

const PATH = 'api/v2/manager/warehouse/cash-registers'

/** The default register's id is the word "null". */
function movements({ gym, params }: Call) {
  const id = params.id === 'null' ? null : find(cashRegisters(gym), params.id!).id
  const all = gym.cashMovements.filter(({ cash_register_id }) => cash_register_id === id)
  return {
    cash_registers: cashRegisters(gym).map(named),
    cash_register_movements: all.filter(({ created_at }) => created_at.startsWith(params.day ?? today())),
    last_movement: all[0] ?? null,
  }
}

export default {
  [`GET ${PATH}/:id/movements`]: movements,
  [`GET ${PATH}/:id/movements/:day`]: movements,

  [`POST ${PATH}/movements`]: takes('cash_register_id amount note?', ({ gym, person, body }) => {
    const id = body.cash_register_id === null ? null : find(cashRegisters(gym), body.cash_register_id).id
    const amount = numberOf(body.amount)
    if (!amount) refuse({ amount: ['Enter an amount.'] })
    moveCash(gym, person, id, amount, { note: body.note ?? null })
    return done('Created')
  }),
  [`PUT ${PATH}/movements/:id`]: takes('note', ({ gym, params, body }) => {
    find(gym.cashMovements, params.id!).note = body.note
    return done()
  }),
  [`DELETE ${PATH}/movements/:id`]: ({ gym, params }) => {
    const movement = find(gym.cashMovements, params.id!)
    if (movement.movable_type) refuse({ id: ['Delete the sale that moved this cash.'] })
    // The states of all later movements in this register included the deleted amount.
    for (const later of gym.cashMovements.slice(0, gym.cashMovements.indexOf(movement))) {
      if (later.cash_register_id !== movement.cash_register_id) continue
      later.original_state -= movement.amount
      later.final_state -= movement.amount
    }
    remove(gym.cashMovements, movement.id)
    return done('Deleted')
  },

  [`POST ${PATH}`]: takes('name!', ({ gym, body }) => {
    cashRegisters(gym).push({ id: newId(), name: body.name })
    return done('Created')
  }),
  [`PUT ${PATH}/:id`]: takes('name!', ({ gym, params, body }) => {
    find(cashRegisters(gym), params.id!).name = body.name
    return done()
  }),
  [`DELETE ${PATH}/:id`]: ({ gym, params }) => {
    const { id } = find(cashRegisters(gym), params.id!)
    const last = gym.cashMovements.find(({ cash_register_id }) => cash_register_id === id)
    if (last?.final_state) refuse({ id: ['There is still cash in this register.'] })
    remove(cashRegisters(gym), id)
    return done('Deleted')
  },
} satisfies Routes
