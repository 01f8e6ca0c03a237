import { useClients } from '@/store/clients'

/** Whether a client is in the gym at this moment. */
export async function isPresent(clientId: number): Promise<boolean> {
  const { clients, clients_sauna, clients_solarium } = (await useClients().getInGym()).data
  return [clients, clients_sauna, clients_solarium].some((present) => present.some(({ id }) => id === clientId))
}
