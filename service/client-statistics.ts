/*
 * Gathers what one client attended, bought and visited in a period into a single answer, without
 * changing anything. One test for the period is made first and shared by the classes and both
 * kinds of sales, so their limits agree. Sales are listed one by one and then summed up again by
 * name, from the same rows, so the lists and the sums can't drift apart.
 */
import type { Client } from './clients'
import { events } from './demo/timetable'
import type { Gym } from './gyms'
import type { Order } from './products'
import { isWithin, sumOf } from './sales'
import { cents, membershipSales, ROUNDING, soldItems } from './till'
import { day, daysOn } from './time'

/**
 * Goes by name alone, so things with different ids but the same name share a group. Groups keep
 * the order of first appearance and are never empty, which the reading of the first row and the
 * division by the number of rows below rely on.
 */
const byName = <Row extends { name: string }>(rows: Row[]) =>
  [...new Set(rows.map(({ name }) => name))].map((name) => ({ name, rows: rows.filter((row) => row.name === name) }))

/** How much of each thing was sold. */
const grouped = (sold: { name: string; count: number; total: number }[]) =>
  byName(sold).map(({ name, rows }) => ({
    name,
    count: sumOf(rows.map(({ count }) => count)),
    sum: sumOf(rows.map(({ total }) => total)),
  }))

/**
 * Covers classes up to today even if the period ends later. Each sign-in is copied together with
 * the id, name and date of its class, and substitutes are left out.
 */
function classesOf(gym: Gym, client: Client, during: (time: string) => boolean) {
  const signIns = events(gym)
    .filter(({ date }) => date && date <= day() && during(date))
    .flatMap(({ id, name, date, signIns }) =>
      signIns
        .filter(({ client_id, backup }) => client_id === client.id && !backup)
        .map(({ price, absent, extra_attendees }) => ({ id, name, date: date!, price, absent, extra_attendees })),
    )
  // One group for each class name, not for each date: three sign-ins to "Yoga" and one to "Boxing"
  // make a total_events of 2 and a total_event_sign_ins of 4.
  const classes = byName(signIns)
  // Absent sign-ins count here too. Four of them for 500 together give an average of 125; without
  // any, the average is 0 instead of a division by zero.
  const price = sumOf(signIns.map((one) => one.price))
  const absent = signIns.filter((one) => one.absent)
  const present = signIns.filter((one) => !one.absent)
  return {
    stats: {
      attendance_by_events: classes.map(({ name, rows }) => ({
        id: rows[0]!.id,
        title: name,
        total_price: sumOf(rows.map((one) => one.price)),
        extra_attendees: sumOf(rows.map(({ extra_attendees }) => extra_attendees)),
        attendance_percent: Math.round((100 * rows.filter((one) => !one.absent).length) / rows.length),
      })),
      attendance_absence: { absent: absent.length, present: present.length },
    },
    text_stats: {
      total_events: classes.length,
      total_event_sign_ins: signIns.length,
      total_event_non_present_clients: absent.length,
      total_events_attendance_price: price,
      attendance_average: signIns.length ? cents(price / signIns.length) : 0,
    },
    event_days: { present: present.map(({ date }) => date), absent: absent.map(({ date }) => date) },
  }
}

/** What a client did and bought from one day to another. */
export function statsOf(gym: Gym, client: Client, from: string, to: string) {
  const during = (time: string) => isWithin(time, { date_from: from, date_to: to })
  // Orders and membership sales pass the same test, so what is marked no_sale_evidence is missing
  // from the lists and from the sums.
  const isShown = ({ sold_at, no_sale_evidence }: Pick<Order, 'sold_at' | 'no_sale_evidence'>) =>
    !no_sale_evidence && during(sold_at)
  // Only arrivals count as visits; counting the other beeps as well would add departures to them.
  const entries = client.beeps.filter(({ inout }) => inout === 'in')
  // The id of a row is that of the sold line, since a product can be sold many times; the
  // product's own id is inside product.
  const sales = gym.orders
    .filter((order) => order.connectable_id === client.id && isShown(order))
    .flatMap(({ sold_at, evided_by, payment_method, items }) =>
      soldItems({ items }).map(({ id: productId, name, pivot: { id, quantity, price, discount_percent }, paid }) => ({
        id,
        product: { id: productId, name },
        sold_at,
        evided_by,
        payment_method,
        count: quantity,
        price,
        discount: discount_percent,
        discounted_price_total: paid,
      })),
    )
  // Something given back is a row of its own with a quantity of -1, so the sums by name are net:
  // three sold and one given back make 2.
  const ticket_sales = membershipSales(gym)
    .filter((sale) => sale.client_id === client.id && isShown(sale))
    .map(({ id, name, sold_at, evided_by, payment_method, quantity, price, discount, discounted_price }) => ({
      id,
      sellable: { name },
      sold_at,
      evided_by,
      payment_method,
      count: quantity,
      price,
      discount,
      discounted_price,
    }))
  // Rounding lines stay among the sales but are left out of the sums by product. All seven
  // weekdays are passed for the visits, so days without an arrival are listed with 0; a beep
  // belongs to the day that its time begins with.
  return {
    ...classesOf(gym, client, during),
    sales,
    ticket_sales,
    products_grouped_by_sales: grouped(
      sales
        .filter(({ product }) => product.id !== ROUNDING)
        .map((one) => ({ name: one.product.name, count: one.count, total: one.discounted_price_total })),
    ),
    tickets_grouped_by_sales: grouped(
      ticket_sales.map((one) => ({ name: one.sellable.name, count: one.count, total: one.discounted_price })),
    ),
    visits: daysOn([0, 1, 2, 3, 4, 5, 6], from, to).map((date) => ({
      date,
      count: entries.filter(({ created_at }) => created_at.startsWith(date)).length,
    })),
  }
}
