/*
 * Asks the service for the owner's statistics, turning the positional arguments of a call into the
 * named fields of a request. Questions go through `ask`, which posts them and marks them as
 * changing nothing; only exportClients reads with a plain GET, and only
 * updateNonClientsAttendanceStats writes. Exports add `bytes` to the request and hand the pending
 * answer to `download`. The store keeps no state of its own, so every call sends a request and the
 * caller has to hold on to the result.
 */
import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'
import type { ClientActivity } from './client-activities'
import type { SoldItem } from './clients'
import type { TicketType } from './client-tickets'

/** The first and the last day, "YYYY-MM-DD". */
type Period = [dateFrom: string, dateTo: string]

/** Visits in the time that begins at `created_at`: of people without a registration, and of clients. */
export interface VisitsStat {
  created_at: string
  men: number
  women: number
  men_clients: number
  women_clients: number
}

/** Visits in one hour. */
export interface HourlyAttendance extends VisitsStat {
  /**
   * The same id goes into the address when updateNonClientsAttendanceStats corrects the numbers of
   * this hour.
   */
  id: number
}

export interface BasicStats {
  stats_gym: {
    multisport_entries_count: number
    up_balansea_entries_count: number
    stats_active_clients: number
    /** In minutes. */
    stats_training_avg: number
  }
  /** An icon with "minus" in its name stands for a decrease. The descriptions are HTML. */
  stats_clients: {
    totalClients: number
    registeredClientsIcon: string | null
    registeredClientsDifferencePercent: number
    registeredClientsText: string
    registeredClientsDescription: string
    registeredClientsTotal: number
    /** From Sunday. */
    bestDays: number[]
    bestDay: string | null
  }
  stats_visits: VisitsStat[]
  stats_visits_gender_graph: { men: number; women: number }
  /**
   * Partial, because a type can be missing from the answer; a reader has to treat a missing type
   * as undefined, not count on a zero.
   */
  stats_tickets_type_graph: Partial<Record<TicketType, number>>
  stats_tickets_template_total: { name: string; total: number }[]
  stats_sold_tickets: {
    /**
     * May be a number or a text, so convert it before adding: '5' + 1 gives '51', not 6.
     */
    ticketsSold: number | string
    icon: string | null
    description: string
    ticketsSoldTotal: string
  }
  per_day_visits: number
}

/**
 * The shared part of two answers, to which getClientsInGymStats adds `beeps_count` and
 * getClientChargedTicketsStats adds `charges_count`. As `user_id` can be null, only `id` is fit to
 * be a key for a row.
 */
interface ClientRow {
  id: number
  user_id: number | null
  name: string
}

export interface EventStats {
  occupation_by_events: { title: string; occupancy_percent: number }[]
  attendance_by_events: { title: string; attendance_percent: number }[]
  occupation_by_templates: { title: string; occupancy_percent: number }[]
  text_stats: {
    total_events: number
    total_event_sign_ins: number
    total_event_non_present_clients: number
    /**
     * Unlike the other totals here this can be null, so check it before formatting or calculating.
     */
    total_average_per_event: number | null
    total_events_attendance_price: number
    attendance_average: number
  }
}

/** What events have earned, and how many people came, out of how many could have come. */
export interface ProfitEntry {
  key: string
  name: string
  /**
   * Optional, so a sum over entries needs a fallback: 3 + undefined is NaN.
   */
  events_count?: number
  event_attendees_count: number
  /**
   * The divisor for a rate of attendance: 8 attendees out of 10 possible make 80 percent. With 0
   * possible the division gives NaN or Infinity, so that case has to be handled first.
   */
  possible_attendees_count: number
  total_price_sum: number
  total_profit_sum: number
}

/** The events of a trainer, or those of one series. */
export interface ProfitGroup extends ProfitEntry {
  total_price_paid_sum: number
  total_profit_paid_sum: number
  /**
   * The days are plain entries without the two paid sums, which exist only for the group as a
   * whole.
   */
  events_by_day: ProfitEntry[]
}

export interface ProductStats {
  critical_product_stock: { name: string; stock_alarm: number; sum: number; quantity: number | string | null }[]
  most_popular_products_with_sales: SoldItem[]
}

/** Numbers may come as texts. */
export interface EmployeeStats {
  name: string
  total_ticket_sales: number | string
  count_ticket_sales: number | string
  total_product_sales: number | string
  count_product_sales: number | string
  count_canceled_product_sales: number | string
  total_tickets_charged: number | string
  total_tickets_paused: number | string
}

/** A client, and how often they came. */
export interface FrequentVisitor {
  id: number
  name: string
  email: string | null
  count: number
}

export type VisitSource = 'beeps' | 'events' | 'reservations'

export type OnThisDayCategory =
  | 'training'
  | 'multiple_enter'
  | 'unpaid_enter'
  | 'ticket:charge'
  | 'ticket:change'
  | 'event:signup'
  | 'event:signout'
  | 'arrear'

/**
 * The conditional type is there to distribute over a union: for A | B it gives Pick<A> | Pick<B>,
 * so each `action` stays tied to its own `data` and a check of one narrows the other. A plain Pick
 * over the union would mix them.
 */
type DetailsOf<Activity> = Activity extends ClientActivity ? Pick<Activity, 'action' | 'data'> : never
export type DayActivity = DetailsOf<ClientActivity>

/** What somebody did on the chosen days. */
export interface ClientDay {
  id: number
  name: string
  /**
   * Each list can be absent, not just empty, so read it with a fallback before taking its length.
   */
  data: {
    pips?: { id: number }[]
    /** Entries without payment. */
    zero_pips?: { id: number }[]
    activities?: DayActivity[]
  }
}

/**
 * These values become a part of the address in exportEventsInPeriod, so renaming one changes which
 * address is called.
 */
export type EventGrouping = 'attendees' | 'event_templates' | 'trainers'

/**
 * Questions that are too long for an address are sent by POST, too. They change nothing, so a missing answer does no
 * harm.
 */
const ask = <Body>(address: string, question: object, config = {}): Answer<Body> =>
  http.post(address, question, { ...config, changesNothing: true })

export const useStats = defineStore('stats', () => ({
  // Without the third argument `disable_cache` is undefined, not false.
  getBasicStats: ([date_from, date_to, disable_cache]: [...Period, disableCache?: boolean]): Answer<BasicStats> =>
    completed(ask('api/v2/owner/stats/basic', { date_from, date_to, disable_cache }), {
      stats_tickets_template_total: [{ name: '-' }],
    }),

  getClientsInGymStats: ([date_from, date_to]: Period): Answer<{
    clients_in_gym: (ClientRow & { beeps_count: number })[]
  }> => ask('api/v2/owner/stats/clients-in-gym', { date_from, date_to }),

  // Both ids are required positions in the tuple; a caller without a trainer or a calendar passes
  // null, and that null is sent along in the question.
  getEventStats: ([date_from, date_to, trainer_id, calendar_id]: [
    ...Period,
    trainerId: number | null,
    calendarId: number | null,
  ]): Answer<EventStats> =>
    completed(ask('api/v2/owner/stats/events', { date_from, date_to, trainer_id, calendar_id }), {
      occupation_by_templates: [{ title: '-' }],
    }),

  getProfitStats: ([date_from, date_to, trainer_id, calendar_id]: [
    ...Period,
    trainerId: number | null,
    calendarId: number | null,
  ]): Answer<{ events_by_trainers: ProfitGroup[]; events_by_base_ids: ProfitGroup[] }> =>
    ask('api/v2/owner/stats/profits', { date_from, date_to, trainer_id, calendar_id }),

  getProductStats: ([date_from, date_to]: Period): Answer<ProductStats> =>
    ask('api/v2/owner/stats/products', { date_from, date_to }),

  getEmployeeStats: ([date_from, date_to]: Period): Answer<{ stats_by_employees: EmployeeStats[] }> =>
    completed(ask('api/v2/owner/stats/employees', { date_from, date_to }), { stats_by_employees: [{ name: '-' }] }),

  getClientChargedTicketsStats: ([date_from, date_to, base_ticket_ids]: [...Period, templateIds: number[]]): Answer<{
    clients: (ClientRow & { charges_count: number })[]
  }> => ask('api/v2/owner/stats/clients/ticket-charges', { date_from, date_to, base_ticket_ids }),

  /** Who came at least `count` times, or fewer. With "previous", the visits before the period are counted. */
  getClientsAdvancedFilterStats: ([date_from, date_to, period_type, isAtLeast, period_value, sources]: [
    ...Period,
    periodType: 'current' | 'previous',
    isAtLeast: boolean,
    count: number | string,
    sources: VisitSource[],
  ]): Answer<{ clients: FrequentVisitor[] }> =>
    ask('api/v2/owner/stats/attendance/advanced', {
      date_from,
      date_to,
      period_type,
      period_has: isAtLeast ? 1 : 0,
      period_value,
      sources,
    }),

  /** Without a page number, this loads the first page. */
  getNonClientsAttendanceStats: ([date_from, date_to, page, per_page]: [
    ...Period,
    page: number | null,
    perPage: number,
  ]): Answer<{ non_client_attendance_stats: { data: HourlyAttendance[]; total: number } }> =>
    ask(path`api/v2/owner/stats/non-clients-attendance?page=${page}`, { date_from, date_to, per_page }),

  // Calls http.put directly, because `ask` would mark the request as changing nothing although
  // this one writes. For [5, 3, 2] it sends 3 men and 2 women for the entry with id 5.
  updateNonClientsAttendanceStats: ([id, men, women]: [id: number, men: number, women: number]): Answer<Messages> =>
    http.put(path`api/v2/owner/stats/non-clients-attendance/${id}`, { men, women }),

  getOnThisDayStats: ([date_from, date_to, categories]: [...Period, categories: OnThisDayCategory[]]): Answer<{
    stats: ClientDay[]
  }> => ask('api/v2/owner/stats/on-this-day', { date_from, date_to, categories }),

  // The cursor comes before the period in the tuple, and it travels in the address while the
  // filters travel in the body. Null or an empty text adds no parameter at all; "abc" makes the
  // address end in "?cursor=abc".
  getActivities: ([cursor, date_from, date_to, staff_account_id]: [
    cursor: string | null,
    ...Period,
    staffAccountId: number | null,
  ]): Answer<{
    /**
     * To move on, pass one of these cursors as the first argument of the next getActivities call,
     * with the same period and account; null means there is nothing to pass in that direction.
     */
    activities: { data: ClientActivity[]; next_cursor: string | null; prev_cursor: string | null }
    total: number
  }> =>
    ask('api/v2/owner/stats/activities' + (cursor ? path`?cursor=${cursor}` : ''), {
      date_from,
      date_to,
      staff_account_id,
    }),

  // Takes no period, unlike the exports below, so there is no question to post and `bytes` goes
  // straight into the GET.
  exportClients: (): Answer<Blob> => download('quoted', http.get('api/v2/owner/stats/clients/export', bytes)),

  // Here `bytes` is the config of `ask`, which spreads it and then adds its own mark, so the
  // request carries both.
  exportClientsAttendance: ([date_from, date_to]: Period): Answer<Blob> =>
    download('quoted', ask('api/v2/owner/stats/clients/entries/export', { date_from, date_to }, bytes)),

  exportAttendanceInPeriod: ([date_from, date_to]: Period): Answer<Blob> =>
    download('quoted', ask('api/v2/owner/stats/attendance/export', { date_from, date_to }, bytes)),

  // The grouping picks the address and is not repeated in the body: "trainers" leads to
  // "events/by/trainers/export".
  exportEventsInPeriod: ([date_from, date_to, grouping]: [...Period, grouping: EventGrouping]): Answer<Blob> =>
    download('quoted', ask(path`api/v2/owner/stats/events/by/${grouping}/export`, { date_from, date_to }, bytes)),
}))
