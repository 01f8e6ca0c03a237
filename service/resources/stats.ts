import {
  averageStay,
  correctVisits,
  countVisits,
  daysOf,
  entriesOf,
  hoursOf,
  isUnpaid,
  visitsBySource,
  type Period,
} from '../attendance'
import { done, forOwners, onlyWith, refuse, takes, type Call, type Routes } from '../calls'
import { eventStats, profitStats, signInsBy } from '../class-figures'
import type { Client } from '../clients'
import type { Gym } from '../gyms'
import { file, page } from '../lists'
import type { MembershipSale } from '../products'
import { countSold, csv, isWithin, sumOf } from '../sales'
import { employeeStats, formerPeriod, productStats, ticketStats, trend } from '../sales-figures'
import { membershipSales } from '../till'
import { day } from '../time'
import { timeline } from '../timeline'
import { isValid } from '../visits'

const PATH = 'api/v2/owner/stats'
const PERIOD = 'date_from date_to'
const PER_PAGE = 20

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

function basicStats({ gym, body }: Call) {
  const days = daysOf(body)
  const stats_visits = countVisits(gym, days.length === 1 ? hoursOf(body).reverse() : days)
  const entries = gym.clients.flatMap((client) => entriesOf(client, body))
  const men = sumOf(stats_visits.map((slot) => slot.men + slot.men_clients))
  const women = sumOf(stats_visits.map((slot) => slot.women + slot.women_clients))
  const registered = (period: Period) => gym.clients.filter(({ created_at }) => isWithin(created_at, period)).length
  const { icon, percent, text, description } = trend(registered(body), registered(formerPeriod(body)))
  const bestDays = weekdays.map(
    (_, weekday) => entries.filter(({ created_at }) => new Date(created_at).getDay() === weekday).length,
  )
  return {
    stats_visits,
    stats_visits_gender_graph: { men, women },
    stats_gym: {
      multisport_entries_count: entries.filter((entry) => entry.multisport_visit_uuid).length,
      up_balansea_entries_count: entries.filter((entry) => entry.up_balansea_visit_uuid).length,
      stats_active_clients: new Set(entries.map(({ client_id }) => client_id)).size,
      stats_training_avg: averageStay(gym, body),
    },
    stats_clients: {
      totalClients: gym.clients.length,
      registeredClientsTotal: registered(body),
      registeredClientsIcon: icon,
      registeredClientsDifferencePercent: percent,
      registeredClientsText: text,
      registeredClientsDescription: description,
      bestDays,
      bestDay: entries.length ? weekdays[bestDays.indexOf(Math.max(...bestDays))] : null,
    },
    per_day_visits: days.length ? (men + women) / days.length : 0,
    ...ticketStats(gym, body),
  }
}

/** The clients with a count each, those with the most first. */
const ranked = <Key extends string>(gym: Gym, key: Key, countOf: (client: Client) => number) =>
  gym.clients
    .map((client) => ({ client, count: countOf(client) }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count)
    .map(({ client: { id, user }, count }) => ({ id, user_id: user.id, name: user.name, [key]: count }))

function frequentVisitors({ gym, body }: Call) {
  const { date_from, period_type, period_has, period_value, sources } = body
  const limit = Number(period_value)
  if (period_value === '' || Number.isNaN(limit)) refuse({ period_value: ['Enter a number.'] })
  const isMeant = (time: string) => (period_type === 'previous' ? time.slice(0, 10) < date_from : isWithin(time, body))
  return {
    clients: gym.clients
      .map((client) => ({ client, count: visitsBySource(gym, client, sources, isMeant) }))
      .filter(({ count }) => (period_has ? count >= limit : count < limit))
      .sort((a, b) => (period_has ? b.count - a.count : a.count - b.count))
      .map(({ client: { id, user }, count }) => ({ id, name: user.name, email: user.email, count })),
  }
}

const DAY_ACTIVITIES = ['ticket:charge', 'ticket:change', 'event:signup', 'event:signout', 'arrear']

function onThisDay({ gym, body }: Call) {
  const isChosen = (category: string) => !body.categories.length || body.categories.includes(category)
  const activities = timeline(gym).filter(
    ({ action, created_at }) => DAY_ACTIVITIES.includes(action) && isChosen(action) && isWithin(created_at, body),
  )
  const stats = gym.clients.map((client) => {
    const beeps = client.beeps.filter(({ created_at }) => isWithin(created_at, body))
    const paid = beeps.filter((beep) => !isUnpaid(beep))
    const data = {
      pips: isChosen('training') || (isChosen('multiple_enter') && paid.length > 2) ? paid : [],
      zero_pips: isChosen('unpaid_enter') ? beeps.filter((beep) => beep.inout === 'in' && isUnpaid(beep)) : [],
      activities: activities.filter(({ client_id }) => client_id === client.id),
    }
    return { id: client.id, name: client.user.name, data }
  })
  return { stats: stats.filter(({ data }) => Object.values(data).some((list) => list.length)) }
}

/** The cursor tells where a page begins. */
function activityLog({ gym, query, body }: Call) {
  const found = timeline(gym).filter(
    ({ created_at, logged_by_id }) =>
      isWithin(created_at, body) && (body.staff_account_id === null || logged_by_id === body.staff_account_id),
  )
  const start = Number(query.get('cursor') ?? 0)
  const data = found.slice(start, start + PER_PAGE).map((activity) => {
    const client = gym.clients.find(({ id }) => id === activity.client_id)
    return { ...activity, client: client && { id: client.id, user: { name: client.user.name } } }
  })
  const next = start + PER_PAGE
  return {
    activities: {
      data,
      next_cursor: next < found.length ? String(next) : null,
      prev_cursor: start ? String(start - PER_PAGE) : null,
    },
    total: found.length,
  }
}

const titleOf = ({ date_from, date_to }: Period) => `${date_from} - ${date_to}`

export default {
  ...onlyWith('can_see_graphs_and_stats', 'can_not_see_graphs_and_stats', {
    [`POST ${PATH}/basic`]: takes(`${PERIOD} disable_cache?`, basicStats),
    [`POST ${PATH}/clients-in-gym`]: takes(PERIOD, ({ gym, body }) => ({
      clients_in_gym: ranked(gym, 'beeps_count', (client) => entriesOf(client, body).length),
    })),
    [`POST ${PATH}/events`]: takes(`${PERIOD} trainer_id calendar_id`, ({ gym, body }) => eventStats(gym, body)),
    [`POST ${PATH}/profits`]: takes(`${PERIOD} trainer_id calendar_id`, ({ gym, body }) => profitStats(gym, body)),
    [`POST ${PATH}/products`]: takes(PERIOD, ({ gym, body }) => productStats(gym, body)),
    [`POST ${PATH}/employees`]: takes(PERIOD, ({ service, gym, body }) => employeeStats(gym, service.people, body)),
    [`POST ${PATH}/clients/ticket-charges`]: takes(`${PERIOD} base_ticket_ids`, ({ gym, body }) => {
      const { base_ticket_ids: ids } = body
      const sales = membershipSales(gym).filter(({ sold_at }) => isWithin(sold_at, body))
      const isMeant = ({ base_ticket_id }: MembershipSale) => !ids.length || ids.includes(base_ticket_id)
      return {
        clients: ranked(gym, 'charges_count', ({ id }) =>
          countSold(sales.filter((sale) => sale.client_id === id && isMeant(sale))),
        ),
      }
    }),
    [`POST ${PATH}/attendance/advanced`]: takes(
      `${PERIOD} period_type period_has period_value sources`,
      frequentVisitors,
    ),
    [`POST ${PATH}/on-this-day`]: takes(`${PERIOD} categories`, onThisDay),
    [`POST ${PATH}/activities`]: takes(`${PERIOD} staff_account_id`, activityLog),
  }),
  ...onlyWith('stats_full_access', 'stats_full_access_disabled', {
    [`POST ${PATH}/non-clients-attendance`]: takes(`${PERIOD} per_page`, ({ gym, query, body }) => {
      const { data, total } = page(hoursOf(body), query.get('page'), body.per_page)
      const hours = countVisits(gym, data).map((slot, index) => ({
        id: Number(data[index]!.replace(/\D/g, '')),
        ...slot,
      }))
      return { non_client_attendance_stats: { data: hours, total } }
    }),
    /** The id of an hour consists of the digits of its date and time. */
    [`PUT ${PATH}/non-clients-attendance/:id`]: takes(
      'men women',
      forOwners(({ gym, params, body }) => {
        if (!(body.men >= 0 && body.women >= 0)) refuse({ men: ['The counts can’t be below zero.'] })
        correctVisits(gym, params.id!.replace(/^(\d{4})(\d\d)(\d\d)(\d\d)$/, '$1-$2-$3 $4'), body)
        return done()
      }),
    ),
  }),
  ...onlyWith('stats_full_access', null, {
    [`GET ${PATH}/clients/export`]: ({ gym }) =>
      file(
        `Clients ${day()}.csv`,
        csv(
          gym.clients.map(({ user: { name, email, phone }, tickets }) => {
            const ticket = tickets.find(isValid)
            return {
              name,
              email,
              phone,
              membership: ticket?.name,
              credit: ticket?.credit,
              valid_until: ticket?.expires_at,
            }
          }),
        ),
      ),
    [`POST ${PATH}/clients/entries/export`]: takes(PERIOD, ({ gym, body }) => {
      const entries = gym.clients.flatMap((client) =>
        entriesOf(client, body).map(({ created_at: time, ticket_name: membership }) => ({
          name: client.user.name,
          time,
          membership,
        })),
      )
      return file(`Entries ${titleOf(body)}.csv`, csv(entries))
    }),
    [`POST ${PATH}/attendance/export`]: takes(PERIOD, ({ gym, body }) => {
      const days = countVisits(gym, daysOf(body)).map(({ created_at, ...counts }) => ({
        day: created_at.slice(0, 10),
        ...counts,
      }))
      return file(`Attendance ${titleOf(body)}.csv`, csv(days))
    }),
    [`POST ${PATH}/events/by/:grouping/export`]: takes(PERIOD, ({ gym, params, body }) =>
      file(`Events ${titleOf(body)}.csv`, csv(signInsBy(gym, body, params.grouping!))),
    ),
  }),
} satisfies Routes
