/*
 * Works out occupancy, attendance and earnings from a gym's timetable, changing nothing in it. The
 * three exported functions start from the same list, the dated and uncancelled classes of a period
 * in order of time; the two statistics narrow it further by trainer and calendar, while the
 * sign-in counts don't. Classes are then put into groups, and each group is summed up by shared
 * helpers, so a class gives the same figures wherever it appears. Substitutes count neither as
 * people nor as money.
 */
import type { Period } from './attendance'
import { refuse } from './calls'
import { placesTaken } from './classes'
import { trainerOf } from './demo/bookables'
import { events } from './demo/timetable'
import type { GymEvent, SignIn } from './events'
import type { Gym } from './gyms'
import { isWithin, sumOf } from './sales'
import { cents } from './till'
import { day } from './time'

interface Filter extends Period {
  /**
   * Null in either field means no narrowing by it. Where both are set, a class has to match both.
   */
  trainer_id: number | null
  calendar_id: number | null
}

const total = <Row>(rows: Row[], figure: (row: Row) => number) => sumOf(rows.map(figure))
/**
 * A whole of 0 gives 0 and not NaN, so empty classes and empty periods need no check by the
 * callers. 7 of 12 gives 58.
 */
const percent = (part: number, whole: number) => (whole ? Math.round((100 * part) / whole) : 0)

/**
 * Entries without a date are templates and drop out here. Date and time are sorted as text, which
 * needs both padded with zeros. Groups later keep this order, so a group's first class is its
 * earliest.
 */
const classesIn = (gym: Gym, period: Period) =>
  events(gym)
    .filter(({ date, canceled }) => date && !canceled && isWithin(date, period))
    .sort((a, b) => `${a.date} ${a.date_from}`.localeCompare(`${b.date} ${b.date_from}`))

const chosen = (gym: Gym, filter: Filter) =>
  classesIn(gym, filter).filter(
    ({ trainer_id, event_calendar_id }) =>
      (!filter.trainer_id || trainer_id === filter.trainer_id) &&
      (!filter.calendar_id || event_calendar_id === filter.calendar_id),
  )

/**
 * One entry for each sign-in, whatever it brings along, while placesTaken adds the extra
 * attendees. Somebody with two companions is one attendee here but takes three places.
 */
const attendees = ({ signIns }: GymEvent) => signIns.filter(({ backup }) => !backup)
/**
 * Places and capacities are summed before dividing, so large classes weigh more: 5 of 10 and 30 of
 * 30 give 35 of 40, which is 88 percent, not the average of 75.
 */
const occupancy = (classes: GymEvent[]) =>
  percent(
    total(classes, placesTaken),
    total(classes, ({ capacity }) => capacity),
  )

/**
 * Keys keep their type and the order in which they first turn up, and null is a key like others. A
 * group has at least one class, which is why callers may read its first element.
 */
function groupBy<Key>(classes: GymEvent[], keyOf: (event: GymEvent) => Key): [Key, GymEvent[]][] {
  const groups = new Map<Key, GymEvent[]>()
  for (const event of classes) groups.set(keyOf(event), [...(groups.get(keyOf(event)) ?? []), event])
  return [...groups]
}

/** "2026-12-03" as "3.12." */
const shortDay = (date: string) => `${Number(date.slice(8))}.${Number(date.slice(5, 7))}.`

export function eventStats(gym: Gym, filter: Filter) {
  const classes = chosen(gym, filter)
  const signIns = classes.flatMap(attendees)
  const absent = signIns.filter((one) => one.absent)
  // Prices of all sign-ins that are no substitutes, whether paid or not and whether the person
  // came or not.
  const price = total(signIns, (one) => one.price)
  const people = total(classes, placesTaken)
  const title = ({ name, date }: GymEvent) => `${name} ${shortDay(date!)}`
  return {
    occupation_by_events: classes.map((event) => ({ title: title(event), occupancy_percent: occupancy([event]) })),
    attendance_by_events: classes
      .filter(({ date }) => date! <= day())
      .map((event) => {
        // Only classes up to today get this far, as later ones can't have an attendance yet. A
        // class without sign-ins shows 0 percent.
        const all = attendees(event)
        return { title: title(event), attendance_percent: percent(all.filter((one) => !one.absent).length, all.length) }
      }),
    occupation_by_templates: groupBy(classes, ({ name }) => name).map(([name, list]) => ({
      title: name,
      occupancy_percent: occupancy(list),
    })),
    text_stats: {
      total_events: classes.length,
      total_event_sign_ins: people,
      total_event_non_present_clients: absent.length,
      total_average_per_event: classes.length ? cents(price / classes.length) : 0,
      total_events_attendance_price: price,
      attendance_average: people ? cents(price / people) : 0,
    },
  }
}

/** What the gym itself earns from the price of a sign-in. */
function profit({ profit_type, profit_amount, price: base }: GymEvent, price: number): number {
  // The amount is a percentage for the first two kinds and a sum of money for the last one; for
  // other kinds the gym keeps the whole price.
  const amount = Number(profit_amount)
  if (profit_type === 'percent') return (price * amount) / 100
  // Takes the share from the price of the class, not from what this person pays. With a class
  // price of 200, a sign-in at 150 and an amount of 30, this gives 60, where "percent" gives 45
  // and "amount_deduct" 120.
  if (profit_type === 'percent_default_amount') return (base * amount) / 100
  return profit_type === 'amount_deduct' ? price - amount : price
}

function figures(classes: GymEvent[]) {
  // Each sign-in is paired with its class, because the rule for the profit is kept there. A class
  // nobody signed in to adds no money but still counts among the classes and the possible
  // attendees.
  const sold = classes.flatMap((event) => attendees(event).map(({ price, paid }) => ({ event, price, paid })))
  const paid = sold.filter((one) => one.paid)
  const profitOf = (one: (typeof sold)[number]) => profit(one.event, one.price)
  return {
    events_count: classes.length,
    event_attendees_count: total(classes, placesTaken),
    possible_attendees_count: total(classes, ({ capacity }) => capacity),
    total_price_sum: total(sold, (one) => one.price),
    total_price_paid_sum: total(paid, (one) => one.price),
    total_profit_sum: total(sold, profitOf),
    total_profit_paid_sum: total(paid, profitOf),
  }
}

const trainerName = (gym: Gym, { trainer_id }: GymEvent) => trainerOf(gym, trainer_id)?.user.name ?? 'Without a trainer'

/** What classes have earned, by trainer and by template. */
export function profitStats(gym: Gym, filter: Filter) {
  const classes = chosen(gym, filter)
  // Groups twice: the classes by one key, then each of these groups by a second one, with the same
  // figures on both levels. The name comes from the group's first class.
  const grouped = (
    groupKey: (event: GymEvent) => number | null,
    nameOf: (event: GymEvent) => string,
    entryKey: (event: GymEvent) => string,
  ) =>
    groupBy(classes, groupKey).map(([id, list]) => ({
      key: String(id),
      name: nameOf(list[0]!),
      ...figures(list),
      events_by_day: groupBy(list, entryKey).map(([name, entries]) => ({
        key: `${id} ${name}`,
        name,
        ...figures(entries),
      })),
    }))
  // The inner entries are class names under a trainer, but days under a template, although both
  // lists go by the name events_by_day. A class without a base_event_id forms a group under its
  // own id.
  return {
    events_by_trainers: grouped(
      ({ trainer_id }) => trainer_id,
      (event) => trainerName(gym, event),
      ({ name }) => name,
    ),
    events_by_base_ids: grouped(
      ({ base_event_id, id }) => base_event_id ?? id,
      ({ name }) => name,
      ({ date }) => shortDay(date!),
    ),
  }
}

const groupings: Record<string, (gym: Gym, event: GymEvent, signIn: SignIn) => string> = {
  // A client's current name comes first, then the name given for a non-client; the empty text
  // remains for a sign-in that leads to neither.
  attendees: (gym, _, { client_id, non_client }) =>
    gym.clients.find(({ id }) => id === client_id)?.user.name ?? non_client?.name ?? '',
  event_templates: (_, { name }) => name,
  trainers: trainerName,
}

/** How many sign-ins each member, class or trainer had. */
export function signInsBy(gym: Gym, period: Period, grouping: string) {
  // refuse throws, so an unknown grouping ends the call with 404 before anything is counted.
  const nameOf = groupings[grouping] ?? refuse({ grouping: ['Unknown grouping.'] }, 404)
  const counts = new Map<string, number>()
  for (const event of classesIn(gym, period))
    for (const signIn of attendees(event)) {
      const name = nameOf(gym, event, signIn)
      // Adds one for each sign-in, without its extra attendees. Classes that nobody signed in to
      // get no row, not even one with 0.
      counts.set(name, (counts.get(name) ?? 0) + 1)
    }
  return [...counts].map(([name, sign_ins]) => ({ name, sign_ins }))
}
