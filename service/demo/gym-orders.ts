import { perGym } from '../state'
import { at } from '../time'

export interface GymOrder {
  id: number
  number: number
  created_at: string
  payment_method: 'card' | 'bank_transfer'
  /** In euro without VAT. */
  total_price: number
  status: 'created' | 'approved' | 'shipped' | 'finished' | 'canceled' | 'refunded'
  paid_at: string | null
  email: string | null
  phone_number: string | null
  note: string | null
  orderables: { pivot: { description: string; note: string | null; quantity: number; unit_price: number } }[]
}

const total = (orderables: GymOrder['orderables']) =>
  Math.round(orderables.reduce((sum, { pivot }) => sum + pivot.quantity * pivot.unit_price * 100, 0)) / 100

export const createGymOrder = (
  fields: Pick<GymOrder, 'id' | 'payment_method' | 'orderables'> & Partial<GymOrder>,
): GymOrder => ({
  number: 2600 + fields.id,
  created_at: at(0, '08:00'),
  status: 'created',
  paid_at: null,
  email: null,
  phone_number: null,
  note: null,
  total_price: total(fields.orderables),
  ...fields,
})

const line = (description: string, quantity: number, unit_price: number, note: string | null = null) => ({
  pivot: { description, quantity, unit_price, note },
})

/** Cards and readers that each gym ordered from the service, the newest first. */
export const gymOrders = perGym(({ id }): GymOrder[] => {
  const phone_number = '421920418201'
  const rows: Omit<GymOrder, 'number' | 'email' | 'total_price'>[] = [
    {
      id: id * 10 + 4,
      created_at: at(-1, '16:32'),
      payment_method: 'card',
      status: 'created',
      paid_at: null,
      phone_number,
      note: null,
      orderables: [line('Smart cards, matte', 200, 1.15, 'Logo in white, please')],
    },
    {
      id: id * 10 + 3,
      created_at: at(-9, '09:05'),
      payment_method: 'bank_transfer',
      status: 'created',
      paid_at: null,
      phone_number,
      note: null,
      orderables: [line('Card reader, black, EU plug', 1, 450)],
    },
    {
      id: id * 10 + 2,
      created_at: at(-40, '13:48'),
      payment_method: 'card',
      status: 'shipped',
      paid_at: at(-40, '13:51'),
      phone_number,
      note: 'Leave it at the reception',
      orderables: [
        line('Smart cards, glossy, 3D logo on one side', 500, 1.4),
        line('Card reader, white, EU plug', 2, 450),
      ],
    },
    {
      id: id * 10 + 1,
      created_at: at(-120, '10:00'),
      payment_method: 'bank_transfer',
      status: 'canceled',
      paid_at: null,
      phone_number,
      note: null,
      orderables: [line('Smart cards, brushed aluminum', 100, 2.6)],
    },
  ]
  return rows.map(createGymOrder)
})
