import type { Locator, Page, Request } from '@playwright/test'
import dayjs from 'dayjs'
import { gymOrders } from '../service/demo/gym-orders'
import { events } from '../service/demo/timetable'
import { createEvent, createSignIn, type SignIn } from '../service/events'
import type { Gym } from '../service/gyms'
import { stocktakings } from '../service/resources/stocktaking'
import { day, newId } from '../service/time'
import { expect, listens, signIn, test } from './journey'
import { openAppointments, showMonth } from './months'

/** A press that comes too late: a colleague has changed what it is about. */
const notice = (page: Page) => page.locator('.v-snackbar__content').filter({ hasText: 'in the meantime' })
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last()

/** Presses what may not be there any more. */
async function pressAgain(page: Page, press: () => Promise<unknown>) {
  page.setDefaultTimeout(1_000)
  await press().catch(() => {})
  page.setDefaultTimeout(0)
}

async function chooseMembership(row: Locator, page: Page) {
  await row.getByRole('button', { name: 'Update', exact: true }).click()
  await page.locator('.v-menu .v-select').click()
  await page.getByRole('option').first().click()
}
async function bringTwo(row: Locator, page: Page) {
  await row.getByRole('button', { name: 'Extra participants +0' }).click()
  await page.getByRole('combobox', { name: 'Extra participants' }).press('Enter')
  await page.getByRole('option', { name: '2', exact: true }).click()
  await button(page, 'Save').click()
}
const nothing = async () => {}
const paysOnline = { stripe_payment_id: 'delete' }
const hasPaidCash = { paid: true }
const hasPaidByPass = { paid: true, ticket_id: 1, ticket_name: 'Pass' }

test('in a class, nobody pays twice, gets money back twice, or brings others along for nothing', async ({
  page,
  service,
}) => {
  const gym = service.gyms[0]!
  const members = gym.clients.filter(({ tickets }) => tickets.length === 1)
  const place = (fields: Partial<SignIn>) => {
    const client = members.shift()!
    const pass = Object.assign(client.tickets[0]!, { type: 'enters', credit: 10, expires_at: null, cost: 1 })
    const taken = createSignIn({ client_id: client.id, price: 150, ...fields })
    event.signIns.push(taken)
    return { name: client.user.name, taken, booked: () => [taken.paid, taken.extra_attendees, pass.credit] }
  }
  const event = createEvent({
    name: 'Aerial',
    date: day(1),
    date_from: '05:00',
    capacity: 40,
    price: 150,
    currency: 'CZK',
  })
  events(gym).push(event)

  const rows = [
    { steps: nothing, press: /Mark as paid/, alone: [true, 0, 10], colleague: hasPaidByPass },
    { steps: nothing, press: /Mark as paid/, alone: [true, 0, 10], colleague: paysOnline },
    { steps: nothing, press: /Mark as unpaid/, alone: [false, 0, 10], colleague: hasPaidByPass, before: hasPaidCash },
    { steps: chooseMembership, press: 'Save', alone: [true, 0, 9], colleague: hasPaidCash },
    { steps: chooseMembership, press: 'Save', alone: [true, 0, 9], colleague: paysOnline },
    { steps: bringTwo, press: 'Confirm', alone: [false, 2, 10], colleague: hasPaidCash },
    { steps: bringTwo, press: 'Confirm', alone: [false, 2, 10], colleague: paysOnline },
  ].map((row) => ({ ...row, places: [place(row.before ?? {}), place(row.before ?? {})] as const }))

  await signIn(page)
  await page.goto('/gym/events')
  await listens(service) // the list may load again then
  await showMonth(page, day(1))
  await button(page, /^Aerial/).click()
  await expect(page.getByRole('heading', { name: 'Aerial' })).toContainText('150.00 Kč')
  await expect(page.getByRole('listitem').filter({ hasText: rows[0]!.places[0].name })).toContainText('(150.00 Kč)')

  let loads = 0
  const isList = (one: Request) => one.method() === 'GET' && one.url().endsWith(`${event.id}/participants`)
  page.on('requestfinished', (request) => isList(request) && loads++)
  for (const { steps, press, alone, colleague, places } of rows)
    for (const { name, taken, booked } of places) {
      const row = page.getByRole('listitem').filter({ hasText: name })
      await steps(row, page)
      const isLate = taken === places[1].taken
      if (isLate) Object.assign(taken, colleague)
      const before = booked()
      loads = 0
      const target = steps === nothing ? row.getByRole('button', { name: press }) : button(page, press)
      await target.click()
      await expect.poll(() => loads).toBe(2) // right before the change, and after it
      await expect(notice(page)).toHaveCount(isLate ? 1 : 0)
      if (isLate) await pressAgain(page, () => target.click())
      expect(booked()).toEqual(isLate ? before : alone)
      if (!isLate) continue
      if (steps === chooseMembership) await page.keyboard.press('Escape')
      await notice(page).getByRole('button', { name: 'Close' }).click()
    }
})

interface Situation {
  /** Everything up to the press. */
  open: (page: Page) => Promise<unknown>
  press: (page: Page) => Promise<unknown>
  colleague: () => unknown
  booked: () => unknown
  /** What is booked when no colleague came in between. */
  alone: unknown
  /** What a second press leads to. */
  then: unknown
}

function classForDeletion(gym: Gym): Situation {
  const event = createEvent({ name: `Aerial ${newId()}`, date: day(1), date_from: '05:00' })
  events(gym).push(event)
  return {
    async open(page) {
      await page.goto('/gym/events')
      await showMonth(page, day(1))
      await expect(button(page, new RegExp(event.name))).toBeVisible()
      await page.waitForLoadState('networkidle')
      await button(page, 'Select multiple').click()
      await page.getByRole('checkbox', { name: event.name }).check()
      await button(page, 'Delete selected').click()
    },
    press: (page) => button(page, 'Confirm').click(),
    colleague: () => event.signIns.push(createSignIn({ client_id: gym.clients[0]!.id })),
    booked: () => events(gym).includes(event),
    alone: false,
    then: false,
  }
}

function lastPlace(gym: Gym): Situation {
  const event = createEvent({ name: `Aerial ${newId()}`, date: day(1), date_from: '05:00', capacity: 1 })
  events(gym).push(event)
  return {
    async open(page) {
      await page.goto('/gym/events')
      await showMonth(page, day(1))
      await button(page, new RegExp(event.name)).click()
      await button(page, 'Sign in participant').click()
      await page.waitForLoadState('networkidle')
      await page.getByRole('combobox', { name: "Client's name" }).click()
      await page.keyboard.type('Carter')
      await page.getByRole('option').first().click()
    },
    press: (page) => button(page, 'Save').click(),
    colleague: () => event.signIns.push(createSignIn({ client_id: gym.clients[0]!.id })),
    booked: () => event.signIns.length,
    alone: 1,
    then: 2,
  }
}

/** Both mean 9:00 on the second track of the next working day. */
const appointment =
  (isDragged: boolean) =>
  (gym: Gym): Situation => {
    let date = dayjs().add(1, 'day')
    while (date.day() % 6 === 0) date = date.add(1, 'day')
    const track = { date: date.format('YYYY-MM-DD'), event_calendar_id: 3, track_index: 1 }
    const list = events(gym)
    const isThere = (one: (typeof list)[number]) =>
      one.date === track.date && one.track_index === 1 && one.date_from === '09:00'
    for (const one of list.filter(isThere)) list.splice(list.indexOf(one), 1)
    if (isDragged) list.push(createEvent({ ...track, name: 'Boxing', date_from: '11:00' }))
    const slot = (page: Page) => button(page, 'Create event 09:00')
    return {
      async open(page) {
        await openAppointments(page)
        await page.waitForLoadState('networkidle')
        if (isDragged) return
        await slot(page).click()
        await page.getByRole('dialog').getByText('Coaching').click()
        await expect(page.getByRole('combobox', { name: "Client's name" })).toBeFocused()
        await page.keyboard.type('Carter')
        await page.getByRole('option').first().click()
      },
      press: (page) =>
        isDragged
          ? page.locator('.event-tile', { hasText: '11:00' }).last().dragTo(slot(page), { force: true })
          : button(page, 'Save').click(),
      colleague: () => list.push(createEvent({ ...track, name: 'Massage', date_from: '09:00' })),
      booked: () => list.filter(isThere).length,
      alone: 1,
      then: 2,
    }
  }

const stocktaking =
  (name: string, accept: string) =>
  (gym: Gym): Situation => {
    const sheets = stocktakings(gym)
    const sheet = { ...sheets[0]!, id: newId(), finished_at: null, counts: [] as (typeof sheets)[number]['counts'] }
    sheets.unshift(sheet)
    const count = { id: 1, product_id: gym.products[0]!.id, original_state: 1, final_state: 4 }
    return {
      async open(page) {
        await page.goto(`/gym/warehouse/stocktakings/${sheet.id}`)
        await expect(page.locator('.counting tbody tr').first()).toBeVisible()
        await page.waitForLoadState('networkidle')
        await page.getByRole('main').getByRole('button', { name, exact: true }).click()
      },
      press: (page) => button(page, accept).click(),
      colleague: () => sheet.counts.push(count),
      booked: () => Boolean(sheet.finished_at) || !sheets.includes(sheet),
      alone: true,
      then: true,
    }
  }

for (const [what, prepare] of Object.entries({
  'deletes a class, for which somebody has signed in': classForDeletion,
  'gives the last place in a class to somebody, after somebody else got it': lastPlace,
  'gives an appointment to somebody, where there is another one': appointment(false),
  'drags an appointment to where there is another one': appointment(true),
  'finishes a stocktaking, in which somebody else has counted': stocktaking(
    'Finalize the stocktaking',
    'Perform stocktaking',
  ),
  'deletes a stocktaking, in which somebody else has counted': stocktaking('Delete', 'Accept'),
}))
  test(`whoever ${what} is told so first`, async ({ page, service }) => {
    await signIn(page)
    for (const isLate of [false, true]) {
      const { open, press, colleague, booked, alone, then } = prepare(service.gyms[0]!)
      await open(page)
      if (isLate) colleague()
      const before = booked()
      await press(page)
      if (isLate) {
        await expect(notice(page)).toBeVisible()
        expect(booked()).toEqual(before)
        await press(page)
      }
      await expect.poll(booked).toEqual(isLate ? then : alone)
      if (!isLate) await expect(notice(page)).toHaveCount(0)
    }
  })

test('an order that was cancelled meanwhile is not paid', async ({ page, service }) => {
  const gym = service.gyms[0]!
  gym.locale = 'pl'
  const order = gymOrders(gym).find(({ payment_method }) => payment_method === 'bank_transfer')!
  const pay = page.getByRole('row', { name: String(order.number) }).getByRole('button', { name: 'Pay for order' })
  const details = page.getByRole('dialog').filter({ hasText: 'The bank details' })
  await signIn(page)
  await page.goto('/gym-orders')
  await page.waitForLoadState('networkidle')
  await pay.click()
  await details.getByRole('button').last().click()
  await expect(details).toHaveCount(0)
  order.status = 'canceled'
  await pay.click()
  await expect(notice(page)).toContainText('Cancelled')
  await expect(pay).toHaveCount(0)
  await expect(details).toHaveCount(0)
})
