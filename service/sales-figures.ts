/*
 * Computes the figures of a gym for a period: memberships sold, products sold with low stock, and
 * the work of each staff member. The sales come from the gym's orders and membership sales, and
 * `isCounted` picks those of the period that aren't hidden. Ticket figures are also compared with
 * the period right before, which `formerPeriod` finds and `trend` turns into an icon and a text.
 * Nothing is stored, so a call always works on the current data.
 */
import { canceledProducts } from './accounts'
import type { Period } from './attendance'
import type { Gym } from './gyms'
import { isStaffOf, type Person } from './people'
import type { MembershipSale } from './products'
import { countSold, isCounted, isWithin, sumOf } from './sales'
import { cents, membershipSales, ROUNDING, soldItems } from './till'
import { dayOf } from './time'
import { timeline } from './timeline'

/** The period of the same length right before. */
export function formerPeriod({ date_from, date_to }: Period): Period {
  // Both ends belong to the period, hence the 1: from the 8th to the 14th of March are 6 days of
  // difference but 7 days in all. The former period is then the 1st to the 7th.
  const length = Math.round((Date.parse(date_to) - Date.parse(date_from)) / 86_400_000) + 1
  const before = (date: string) => {
    // Noon keeps the date right when the clocks change between the two days, and `setDate` carries
    // on into the former month or year by itself.
    const moved = new Date(`${date}T12:00`)
    moved.setDate(moved.getDate() - length)
    return dayOf(moved)
  }
  return { date_from: before(date_from), date_to: before(date_to) }
}

/** Compares a figure with that of the period before, with the icon and the text that show the difference. */
export function trend(current: number, former: number, show: (figure: number) => string = String) {
  // From 80 to 60 gives -25, shown as 25 percent "fewer". A former figure of 0 can't be divided
  // by, so any change from it counts as 100. Equal figures, two zeros included, give 0 with the
  // plus icon and "more".
  const difference = current === former ? 0 : former ? Math.round((100 * (current - former)) / former) : 100
  return {
    icon: current < former ? 'mdi-minus-circle' : 'mdi-plus-circle',
    percent: Math.abs(difference),
    text: current < former ? 'fewer' : 'more',
    description: `In the period before: <b>${show(former)}</b>`,
  }
}

/**
 * `count` adds up the quantities, while `amount` adds the `discounted_price` of a sale once,
 * whatever its quantity.
 */
function soldTickets(gym: Gym, period: Period) {
  const sales = membershipSales(gym).filter((sale) => isCounted(sale, period))
  return {
    sales,
    count: countSold(sales),
    amount: sumOf(sales.map((one) => one.discounted_price)),
  }
}

export function ticketStats(gym: Gym, period: Period) {
  const { sales, count, amount } = soldTickets(gym, period)
  const money = (sum: number) => `${sum.toFixed(2)} ${gym.currency}`
  // The comparison is of money, not of the number of tickets, so the icon can show a minus
  // although more tickets were sold.
  const { icon, description } = trend(amount, soldTickets(gym, formerPeriod(period)).amount, money)
  // Adds quantities rather than rows: two sales of the same name with quantities 1 and 3 give 4.
  const countBy = (keyOf: (sale: MembershipSale) => string) => {
    const counts: Record<string, number> = {}
    for (const sale of sales) counts[keyOf(sale)] = (counts[keyOf(sale)] ?? 0) + sale.quantity
    return counts
  }
  // A sale whose `base_ticket_id` matches no template of the gym goes into the graph as "period".
  return {
    stats_tickets_template_total: Object.entries(countBy(({ name }) => name)).map(([name, total]) => ({ name, total })),
    stats_tickets_type_graph: countBy(
      ({ base_ticket_id }) => gym.templates.find(({ id }) => id === base_ticket_id)?.type ?? 'period',
    ),
    stats_sold_tickets: {
      ticketsSold: count,
      icon,
      description,
      ticketsSoldTotal: money(amount),
    },
  }
}

export function productStats(gym: Gym, period: Period) {
  // Keyed by name, so items that share a name are added together even if their ids differ. The
  // rounding line of an order is no product and is skipped.
  const sold = new Map<string, { name: string; count: number; sum: number }>()
  for (const order of gym.orders.filter((one) => isCounted(one, period)))
    for (const { name, pivot, paid } of soldItems(order).filter(({ id }) => id !== ROUNDING)) {
      const former = sold.get(name) ?? { name, count: 0, sum: 0 }
      sold.set(name, { name, count: former.count + pivot.quantity, sum: cents(former.sum + paid) })
    }
  // The stock is that of now and doesn't depend on the period. A product is critical as soon as it
  // reaches its alarm level, so 5 left with an alarm at 5 is listed; null means no alarm.
  // Popularity goes by pieces sold, not by money.
  return {
    critical_product_stock: gym.products
      .filter((product) => product.stock_alarm !== null && product.sum <= product.stock_alarm)
      .map(({ name, stock_alarm, sum, quantity }) => ({ name, stock_alarm, sum, quantity })),
    most_popular_products_with_sales: [...sold.values()].sort((a, b) => b.count - a.count).slice(0, 15),
  }
}

export function employeeStats(gym: Gym, people: Person[], period: Period) {
  const during = (time: string) => isWithin(time, period)
  // Filtered once here, since `countOf` goes through the list twice for each staff member.
  const activities = timeline(gym).filter(({ created_at }) => during(created_at))
  // Only people with a staff account in this gym get a row, even if others are named in its sales.
  const staff = people.filter(({ accounts }) => accounts.some(isStaffOf(gym)))
  return {
    stats_by_employees: staff.map(({ id, name }) => {
      const isTheirs = ({ evided_by_id }: { evided_by_id: number }) => evided_by_id === id
      const tickets = membershipSales(gym).filter((sale) => isTheirs(sale) && isCounted(sale, period))
      const orders = gym.orders.filter((order) => isTheirs(order) && isCounted(order, period))
      const countOf = (kind: string) =>
        activities.filter(({ action, logged_by_id }) => action === kind && logged_by_id === id).length
      // Sums are strings with two decimals. Tickets are counted by quantity but product sales by
      // orders, so an order of three items counts once. Cancelled sales belong to the period of
      // their `created_at`, not to that of the sale.
      return {
        name,
        total_ticket_sales: sumOf(tickets.map((sale) => sale.discounted_price)).toFixed(2),
        count_ticket_sales: countSold(tickets),
        total_product_sales: sumOf(orders.map((order) => order.total_price_discounted)).toFixed(2),
        count_product_sales: orders.length,
        count_canceled_product_sales: canceledProducts(gym).filter((one) => isTheirs(one) && during(one.created_at))
          .length,
        total_tickets_charged: countOf('ticket:charge'),
        total_tickets_paused: countOf('ticket:paused'),
      }
    }),
  }
}
