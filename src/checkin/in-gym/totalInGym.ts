import type { useClients } from '@/store/clients'

type InGym = Awaited<ReturnType<ReturnType<typeof useClients>['getInGym']>>['data']

/** Everybody who is there: clients, guests with a card of the gym, and those who only took a locker. */
export const totalInGym = ({ clients, clients_sauna, clients_solarium, special_cards, lockers_occupied }: InGym) =>
  [clients, clients_sauna, clients_solarium, special_cards].reduce((sum, { length }) => sum + length, 0) +
  lockers_occupied.reduce((sum, { lockers_count }) => sum + Number(lockers_count), 0)
