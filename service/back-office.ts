import type { Service } from './calls'
import { marksOf, otherGyms, type Challenge, type NewGym } from './demo/back-office'
import { gymOrders } from './demo/gym-orders'
import { createGym } from './demo/gyms'
import type { Gym } from './gyms'
import { newestFirst } from './lists'
import { createAccount, createPerson } from './people'
import { perService } from './state'
import { day, newId } from './time'

/** A new gym opens with demo members, so that it can be tried at once. */
export function openGym(service: Service, { name, slug, address, company_name, ...marks }: NewGym): Gym {
  const profile = {
    lat: null,
    lng: null,
    image: null,
    tablet_logo_path: null,
    primary_color: null,
    services: [],
    website: null,
    instagram: null,
    facebook: null,
    contact_phone: null,
    contact_email: null,
    description: null,
    address: address ?? null,
    company: company_name
      ? {
          company_name,
          identification_number: '44444444',
          vat_id: null,
          tax_id: '2000000004',
          note: null,
          address: { city: address, country: 'SK', street: 'Nábrežná 3', postal_code: '010 01' },
        }
      : null,
    invoices_link: null,
    external_ratings: [],
    affiliate_uuid: null,
    stripe_account_id: null,
    finished_stripe_onboarding: 0,
  }
  const id = Math.max(...service.gyms.map((gym) => gym.id)) + 1
  const gym = createGym(id, crypto.randomUUID(), name, slug, profile)
  Object.assign(gym, { franchise_id: null, enable_stripe_payments: 0 })
  Object.assign(marksOf(gym), marks)
  service.gyms.push(gym)
  return gym
}

/** Makes somebody a gym's owner, who gets a link to sign in. */
export function giveOwner(service: Service, gym: Gym, email: string) {
  const account = createAccount(newId(), { type: 'owner', gymId: gym.id, permissions: [] })
  const known = service.people.find((person) => person.email === email)
  if (known) known.accounts.push(account)
  else service.people.push(createPerson(newId(), email.split('@')[0]!, email, [account]))
  service.mails.push(`${service.url}/login?${new URLSearchParams({ email })}`)
}

/** All gyms. Those in which no staff of the demo work are made only when an operator first asks for the list. */
export const gymsOf = perService((service) => {
  for (const gym of otherGyms()) openGym(service, gym)
  return service.gyms
})

/** The gyms in which somebody works: the others order, suggest and write nothing. */
export const staffedGyms = ({ gyms, people }: Service) =>
  gyms.filter(({ id }) => people.some(({ accounts }) => accounts.some(({ gymId }) => gymId === id)))

export const isActive = ({ ends_at }: Challenge) => !ends_at || ends_at >= day()

/** What the staffed gyms ordered. */
export const allOrders = (service: Service) =>
  staffedGyms(service)
    .flatMap((gym) => gymOrders(gym).map((order) => ({ ...order, gym: { id: gym.id, name: gym.name } })))
    .sort(newestFirst)

export const unfinishedOrders = (service: Service) =>
  allOrders(service).filter(({ status }) => ['created', 'approved', 'shipped'].includes(status))
