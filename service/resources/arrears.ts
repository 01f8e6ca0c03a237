import { done, refuse, takes, type Call, type Routes } from '../calls'
import { perGym } from '../demo/state'
import { at, newId, now } from '../demo/time'
import { find, remove } from '../lists'

/** What clients owe for classes. */
export const arrears = perGym(({ clients }) =>
  clients
    .filter((_, index) => index % 7 === 1)
    .flatMap(({ id }) => [
      {
        id: newId(),
        client_id: id,
        title: 'Circuit training: absent without signing out',
        amount: 6.5,
        created_at: at(-6, '18:00'),
        paid_at: null as string | null,
        note: null as string | null,
      },
      {
        id: newId(),
        client_id: id,
        title: 'Morning yoga',
        amount: 8,
        created_at: at(-20, '07:30'),
        paid_at: at(-18, '17:12'),
        note: 'Paid in cash, no change',
      },
    ]),
)

export const payArrear = (arrear: { paid_at: string | null }, isPaid = true) => (arrear.paid_at = isPaid ? now() : null)

const ofClient = ({ gym, params }: Call) => arrears(gym).filter(({ client_id }) => client_id === Number(params.id))

export default {
  'GET api/v2/manager/clients/:id/arrears': (call) => ({
    arrears: ofClient(call).map(({ id, title, amount, paid_at, note }) => ({ id, title, amount, paid_at, note })),
  }),
  'PUT api/v2/manager/clients/:id/arrears/:arrear': takes('attr_name attr_value', (call) => {
    const { attr_name, attr_value } = call.body
    const arrear = find(ofClient(call), call.params.arrear!)
    if (attr_name === 'note') arrear.note = attr_value
    else if (attr_name === 'paid') payArrear(arrear, Boolean(Number(attr_value)))
    else refuse({ attr_name: ['This field cannot be changed.'] })
    return done()
  }),
  'DELETE api/v2/manager/clients/:id/arrears/:arrear': (call) => {
    remove(arrears(call.gym), find(ofClient(call), call.params.arrear!).id)
    return done('Deleted')
  },
} satisfies Routes
