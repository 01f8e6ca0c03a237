import { Refusal } from './calls'
import { multisport, type Visit } from './demo/multisport'
import type { Gym } from './gyms'
import { day, now } from './time'

const refuse = (error: string): never => {
  throw new Refusal(422, { error })
}

/** Registers a visit with the company behind the cards, which may refuse it: a card that ends with 00 is blocked. */
export function registerVisit(gym: Gym, cardNumber: string, serviceUuid: string): Visit {
  const { connection, services, visits } = multisport(gym)
  if (!connection) refuse('FacilityIsNotActive')
  const service = services.find(({ serviceUUID }) => serviceUUID === serviceUuid)
  if (!/^\d{8,}$/.test(cardNumber)) refuse('ReadingCardDataFailed')
  if (cardNumber.endsWith('00')) refuse('CheckCardStatus')
  if (visits.some((visit) => visit.cardNumber === cardNumber && visit.timeStamp >= day()))
    refuse('CheckForVisitRegisterInSelectedDay')
  const client = gym.clients.find(({ multisport_card }) => multisport_card === cardNumber)
  const visit = {
    visitUUID: crypto.randomUUID(),
    clientNameOnCard: client?.user.name ?? 'Guest of MultiSport',
    cardNumber,
    serviceName: service?.name ?? refuse('PartnerFacilityServiceInvalid'),
    timeStamp: now(),
  }
  visits.unshift(visit)
  return visit
}
