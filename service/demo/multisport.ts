import { perGym } from '../state'
import { minutesAgo } from '../time'

export interface Visit {
  visitUUID: string
  clientNameOnCard: string
  cardNumber: string
  serviceName: string
  timeStamp: string
}

export const multisport = perGym(({ id }) => ({
  /** Only the first gym of the demo is connected. */
  connection: id === 1 && {
    multisport_token_connect_facility: {
      id: 1,
      account_uuid: '3e1d5f0c-98a1-4a0b-9b2f-5d8c41c0a7e2',
      client_id: 'iron-vole',
      client_secret: 'facility',
    },
    multisport_token_connect_partner: { id: 2, client_id: 'iron-vole-partner', client_secret: 'partner' },
  },
  services: [
    { serviceUUID: '0b7e9a52-6f0d-4f7b-8a3d-1f5f3c2f9d01', name: 'Fitness' },
    { serviceUUID: '5a4c0b1e-27f5-4d59-93a7-64a1bb0c7d02', name: 'Sauna (90 minutes)' },
    { serviceUUID: 'c9d8f3a4-1b6e-4e0c-a7f2-8be6d0e4aa03', name: 'Group class' },
  ],
  /** The newest first. */
  visits: [6, 48, 95, 60 * 25, 60 * 27, 60 * 49].map((minutes, index): Visit => {
    const clientNameOnCard = ['Nina Kaššayová', 'Oto Weiss', 'Dávid Maďar', 'Iveta Krajčíová'][index % 4]!
    return {
      visitUUID: `6e1c0a52-7b1d-4c55-9e3f-0000000001${index}0`,
      clientNameOnCard,
      cardNumber: `8${5_200_310 + index * 7}`,
      serviceName: index % 3 ? 'Fitness' : 'Group class',
      timeStamp: minutesAgo(minutes),
    }
  }),
}))
