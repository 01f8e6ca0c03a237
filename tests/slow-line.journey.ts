import type { Locator, Page } from '@playwright/test'
import type { Client } from '../service/clients'
import { createEvent, createSignIn } from '../service/events'
import type { Gym } from '../service/gyms'
import { events } from '../service/demo/timetable'
import { charge as renew, pause, setCredit } from '../service/memberships'
import { changePayment } from '../service/till'
import { day, newId, now } from '../service/time'
import { expect, holdBack, signIn, test } from './journey'
import { showMonth } from './months'

/** On a busy machine, the list of memberships may open upwards in a lower window, over the tabs. */
test.use({ viewport: { width: 1440, height: 1200 } })

/** How long each answer takes, also those by which the lists load again after a change. */
const SLOW = 1_000
const person = { id: 2, name: 'Colleague' }

/** Fills in a dialog and confirms it. `meanwhile` happens right before the last press, so that no dialog shows it yet. */
type Press = (page: Page, meanwhile?: () => unknown) => Promise<unknown>

interface Quick {
  open: (page: Page) => Promise<unknown>
  /** What somebody changes right before the press: the same person, or a colleague. */
  own: (page: Page) => Promise<unknown>
  colleague: () => unknown
  press: Press
  booked: () => unknown
  after: unknown
}

const dialog = (page: Page) => page.getByRole('dialog').last()
async function confirm(page: Page, name: string, meanwhile?: () => unknown) {
  meanwhile?.()
  await dialog(page).getByRole('button', { name, exact: true }).click()
}
const choose = (page: Page, name: string) => page.getByRole('option', { name, exact: true }).first().click()

type Ticket = Client['tickets'][number]
const onClient = (prepare: (client: Client, ticket: Ticket) => Omit<Quick, 'open'>) => (gym: Gym) => {
  const client = gym.clients.find(({ tickets, id }) => tickets.length === 1 && id > 20)!
  Object.assign(client.tickets[0]!, { type: 'enters', credit: 45, full_credit: 45, cost: 4.5, expires_at: day(30) })
  return { open: (page: Page) => page.goto(`/gym/clients/${client.id}`), ...prepare(client, client.tickets[0]!) }
}
const onTicket = (page: Page, name: string) =>
  page.locator('.tickets-card .ticket').first().getByRole('button', { name, exact: true }).click()
const sell =
  (template: string): Press =>
  async (page, meanwhile) => {
    await page.getByRole('button', { name: 'Add membership' }).first().click()
    await choose(page, template)
    await confirm(page, 'Charge membership', meanwhile)
  }
const describe =
  (title: string): Press =>
  async (page, meanwhile) => {
    await page.getByRole('button', { name: 'Add membership' }).first().click()
    await dialog(page).getByRole('tab', { name: 'Charge a custom membership' }).click()
    await dialog(page).getByLabel('Title').fill(title)
    await dialog(page).getByLabel('Number of days').fill('7')
    await confirm(page, 'Charge membership', meanwhile)
  }
const charge: Press = async (page, meanwhile) => {
  await onTicket(page, 'Charge')
  await confirm(page, 'Charge membership', meanwhile)
}
const subtract =
  (count: string): Press =>
  async (page, meanwhile) => {
    await onTicket(page, 'Edit balance')
    await dialog(page)
      .getByLabel(/^Number of/)
      .fill(count)
    await confirm(page, 'Save', meanwhile)
  }
const cardOf = (page: Page) => page.locator('.information-row', { hasText: 'Card number' })
const setCard =
  (number: string): Press =>
  async (page, meanwhile) => {
    await cardOf(page).getByRole('button', { name: /card$/ }).first().click()
    await dialog(page).getByRole('textbox').fill(number)
    await confirm(page, 'Save', meanwhile)
  }
async function correctCard(page: Page) {
  await setCard('7001')(page)
  await expect(cardOf(page)).toContainText('7001')
}

const onSale =
  (press: (page: Page, row: Locator, meanwhile?: () => unknown) => Promise<unknown>, after: unknown) =>
  (gym: Gym): Quick => {
    const order = gym.orders.find(({ no_sale_evidence, sold_at }) => !no_sale_evidence && sold_at < now().slice(0, 10))!
    const [item] = order.items
    const pivot = { ...item!.pivot, quantity: 1, price: 31.17, discount_percent: 0 } // a new method adds up the price anew
    const sale = { total_price_discounted: 31.17, payment_method: 'cash', sold_at: now(), dotypay_payment: null }
    const blank = { online_payment_documents: [], id: newId(), dotypos_foreign_id: null }
    Object.assign(order, sale, blank, { items: [{ ...item, pivot }] })
    const rowOf = (page: Page) => page.getByRole('row').filter({ hasText: '31.17' })
    return {
      open: (page) => page.goto('/gym/stats/sales'),
      own: (page) => changeMethod(page, rowOf(page), 'Voucher'),
      colleague: () => changePayment(gym, person, order, 'voucher'),
      press: (page, meanwhile) => press(page, rowOf(page), meanwhile),
      booked: () => [order.payment_method, gym.orders.includes(order), order.online_payment_documents.length],
      after,
    }
  }
async function changeMethod(page: Page, row: Locator, method: string, meanwhile?: () => unknown) {
  await row.getByRole('button', { name: 'Change payment method' }).click()
  await page.locator('.v-overlay--active .v-select .v-field').last().click()
  meanwhile?.()
  await choose(page, method)
}

const presses: Record<string, (gym: Gym) => Quick> = {
  'sells another membership': onClient((client, ticket) => ({
    own: sell('Monthly membership'),
    colleague: () => client.tickets.push({ ...ticket, id: newId() }),
    press: sell('Student month'),
    booked: () => client.tickets.length,
    after: 3,
  })),
  'describes another membership': onClient((client, ticket) => ({
    own: describe('Trial week'),
    colleague: () => client.tickets.push({ ...ticket, id: newId() }),
    press: describe('Summer camp'),
    booked: () => client.tickets.length,
    after: 3,
  })),
  'sells a membership that was just deleted': onClient((client, ticket) => ({
    async own(page) {
      await onTicket(page, 'Delete')
      await confirm(page, 'Confirm removal')
    },
    colleague: () => client.tickets.push({ ...ticket, id: newId() }),
    press: sell(ticket.name),
    booked: () => client.tickets.length,
    after: 1,
  })),
  'takes another entry': onClient((_, ticket) => ({
    own: subtract('3'),
    colleague: () => setCredit(ticket, 31.5),
    press: subtract('2'),
    booked: () => ticket.credit,
    after: 22.5,
  })),
  'charges a membership that was just extended': onClient((client, ticket) => ({
    async own(page) {
      await onTicket(page, 'Edit balance')
      await dialog(page).getByRole('tab', { name: 'Edit expiration' }).click()
      await dialog(page).getByLabel('Expires in').fill('50')
      await confirm(page, 'Save')
    },
    colleague: () => (ticket.expires_at = day(49)),
    press: charge,
    booked: () => client.tickets[0]!.credit,
    after: 30,
  })),
  'takes days off a membership that was just resumed': onClient((_, ticket) => {
    Object.assign(ticket, { type: 'period', credit: 20, full_credit: 30, cost: 1 })
    pause(ticket, day(9))
    return {
      async own(page) {
        await onTicket(page, 'Activate membership')
        await page.locator('.v-menu button', { hasText: 'Activate membership' }).click()
        await expect.poll(() => ticket.activates_at).toBeNull()
      },
      colleague: () => pause(ticket, null),
      press: subtract('2'),
      booked: () => ticket.credit,
      after: 18,
    }
  }),
  'corrects a card': onClient((client) => ({
    own: setCard('7001'),
    colleague: () => (client.card_number = '7001'),
    press: setCard('7002'),
    booked: () => client.card_number,
    after: '7002',
  })),
  'corrects how a sale was paid': onSale(
    (page, row, meanwhile) => changeMethod(page, row, 'Bank transfer', meanwhile),
    ['bank_transfer', true, 0],
  ),
  'deletes a sale': onSale(
    async (page, row, meanwhile) => {
      await row.getByRole('button', { name: 'Delete (risky)', exact: true }).click()
      await confirm(page, 'Confirm removal', meanwhile)
    },
    ['voucher', false, 0],
  ),
  'makes an invoice of a sale': onSale(
    async (page, row, meanwhile) => {
      await row.getByRole('button', { name: 'Invoices', exact: true }).click()
      await page.getByText('Generate invoice').click()
      await confirm(page, 'Confirm', meanwhile)
    },
    ['voucher', true, 1],
  ),
  'signs out somebody for whom a membership has just paid'(gym) {
    const client = gym.clients.find(({ tickets }) => tickets.length === 1)!
    Object.assign(client.tickets[0]!, { type: 'enters', credit: 10, expires_at: null, cost: 1 })
    const taken = createSignIn({ client_id: client.id, price: 10 })
    const event = createEvent({ name: 'Aerial', date: day(1), date_from: '05:00', signIns: [taken] })
    events(gym).push(event)
    const row = (page: Page) => page.getByRole('listitem').filter({ hasText: client.user.name })
    return {
      async open(page) {
        await page.goto('/gym/events')
        await showMonth(page, day(1))
        await page.getByRole('button', { name: /^Aerial/ }).click()
        await expect(row(page)).toBeVisible()
      },
      async own(page) {
        await row(page).getByRole('button', { name: 'Update', exact: true }).click()
        await page.locator('.v-menu .v-select').click()
        await page.getByRole('option').first().click()
        await page.getByRole('button', { name: 'Save', exact: true }).click()
        await page.keyboard.press('Escape')
        await expect.poll(() => taken.paid).toBe(true)
      },
      colleague: () => Object.assign(taken, { paid: true, ticket_id: 1, ticket_name: 'Pass' }),
      async press(page, meanwhile) {
        await row(page).getByRole('button', { name: 'Sign out' }).click()
        await confirm(page, 'Confirm', meanwhile)
      },
      booked: () => event.signIns.length,
      after: 0,
    }
  },
}

/** Answers as slowly as a bad line does. */
const slowDown = (page: Page) =>
  page.route('**/api/**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, SLOW))
    await route.continue()
  })

for (const [what, prepare] of Object.entries(presses))
  for (const isOwn of [true, false])
    test(`on a slow line, whoever ${what} is ${isOwn ? 'not stopped by their own last change' : "stopped by a colleague's"}`, async ({
      page,
      service,
    }) => {
      const { open, own, colleague, press, booked, after } = prepare(service.gyms[0]!)
      await signIn(page)
      await open(page)
      await page.waitForLoadState('networkidle')
      await slowDown(page)
      const overlays = page.locator('.v-dialog.v-overlay--active, .v-menu.v-overlay--active')
      const count = await overlays.count()
      if (isOwn) await own(page)
      await expect(overlays).toHaveCount(count)
      let before: unknown
      await press(page, () => {
        if (!isOwn) colleague()
        before = booked()
      })
      const notice = page.locator('.v-snackbar__content').filter({ hasText: 'in the meantime' })
      if (isOwn) await expect.poll(booked).toEqual(after)
      else {
        await expect(notice).toBeVisible()
        expect(booked()).toEqual(before)
      }
      await expect(notice).toHaveCount(isOwn ? 0 : 1)
    })

for (const [what, first, again] of [
  ['sold again', sell('Monthly membership'), sell('Monthly membership')],
  ['described again', describe('Monthly membership'), describe('Monthly membership')],
  ['charged again', charge, charge],
  ['sold after it was charged', charge, sell('Monthly membership')],
  ['charged after a colleague by whoever has sold another one', sell('Student month'), charge],
  ['charged after a colleague by whoever has corrected the card', correctCard, charge],
] as const)
  test(`on a slow line, a membership is not ${what}, unless that is confirmed`, async ({ page, service }) => {
    const gym = service.gyms[0]!
    const template = gym.templates.find(({ name }) => name === 'Monthly membership')!
    const client = gym.clients.find(({ tickets }) => tickets.length === 1)!
    const [ticket] = client.tickets
    Object.assign(ticket!, { name: template.name, base_ticket_id: template.id, type: 'period', credit: 0, cost: 1 })
    const days = () => client.tickets.reduce((sum, { credit }) => sum + credit, 0)
    await signIn(page)
    await page.goto(`/gym/clients/${client.id}`)
    await page.waitForLoadState('networkidle')
    const release = await holdBack(page, `**/clients/${client.id}`, () => days() > 0)
    await first(page)
    await expect(page.getByRole('dialog')).toHaveCount(0)
    if (what.includes('colleague')) renew(gym, client, template, { into: ticket })
    const once = days()
    dialog(page).waitFor().then(release) // the client is loaded again only once the next dialog is open
    await again(page)
    await expect(page.locator('.v-snackbar__content').filter({ hasText: 'in the meantime' })).toContainText(
      template.name,
    )
    expect(days()).toBe(once)
    await confirm(page, 'Charge membership')
    await expect.poll(days).toBeGreaterThan(once)
  })

test('on a slow line, a record opens with what was just saved', async ({ page }) => {
  await signIn(page)
  await page.goto('/gym/employees?navigation=employees')
  const note = dialog(page).getByLabel('Note', { exact: true })
  const row = page.getByRole('row').filter({ hasText: 'Samuel Greguš' })
  const edit = row.getByRole('button', { name: 'Update', exact: true })
  await edit.click()
  await page.waitForLoadState('networkidle')
  await slowDown(page)
  await note.fill('Has a key.')
  await confirm(page, 'Save')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await edit.click()
  await note.press('End')
  await note.pressSequentially(' Off on Mondays.')
  await confirm(page, 'Save')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(row).toContainText('Has a key. Off on Mondays.')
})
