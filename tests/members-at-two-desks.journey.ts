import type { Locator, Page } from '@playwright/test'
import { accountOf } from '../service/accounts'
import type { Client } from '../service/clients'
import { notesOf } from '../service/demo/client-notes'
import type { Gym } from '../service/gyms'
import { membershipSales } from '../service/till'
import { day } from '../service/time'
import { isInGym } from '../service/visits'
import { expect, signIn, test } from './journey'

interface Situation {
  what: string
  /** How the member is before anybody opens the page. */
  given?: Partial<Client['tickets'][number]> | ((client: Client, gym: Gym) => void)
  tab?: string
  /** Everything up to the last press. */
  open: (page: Page, client: Client) => Promise<unknown>
  /** What happens before that press without making a difference to it. */
  unnoticed?: (client: Client) => unknown
  /** What a colleague does before that press. */
  meanwhile: (client: Client, gym: Gym) => unknown
  press: (page: Page) => Locator
  /** The question closes when nothing was done, and has to be asked again. */
  closes?: boolean
  /** What the service then has. */
  booked: (client: Client, gym: Gym) => unknown
  after: unknown
  /** What it has after the second press, if the colleague's change shows there. */
  afterBoth?: unknown
}

const dialog = (page: Page) => page.getByRole('dialog')
const button = (name: string) => (page: Page) => dialog(page).getByRole('button', { name, exact: true })
const pass = { type: 'enters', credit: 0, full_credit: 45, cost: 4.5 } as const
function emptyPass({ tickets }: Client, gym: Gym) {
  const template = gym.templates.find(({ name }) => name === 'Monthly membership')!
  Object.assign(tickets[0]!, pass, { base_ticket_id: template.id })
  membershipSales(gym).splice(0)
}
const ticketEntry = (page: Page) => page.locator('.tickets-card .ticket').first()
const onTicket = (name: string) => (page: Page) => ticketEntry(page).getByRole('button', { name, exact: true }).click()
const charged = ({ tickets }: Client) => (tickets[0]!.credit = 45)
const salesTo = ({ id }: Client, gym: Gym) => membershipSales(gym).filter(({ client_id }) => client_id === id).length
const withCard = (client: Client) => void Object.assign(client, { card_number: '1042', uuid: '04lost' })
const replaceCard = (client: Client) => Object.assign(client, { card_number: '3000', uuid: '04new' })
const cardRow = (page: Page, name: string) => page.locator('.information-row', { hasText: name })

async function sellMonthly(page: Page) {
  await page.getByRole('button', { name: 'Add membership' }).click()
  await page.getByRole('option', { name: 'Monthly membership' }).first().click()
}
const sellAtTheBar = ({ tickets }: Client) => tickets.push({ ...tickets[0]!, id: 987654, name: 'Sold at the bar' })

const situations: Situation[] = [
  {
    what: 'charge an empty pass',
    given: emptyPass,
    open: onTicket('Charge'),
    unnoticed: ({ tickets }) => (tickets[0]!.credit = -4.5), // the member has come in
    meanwhile: charged,
    press: button('Charge membership'),
    booked: salesTo,
    after: 1,
  },
  {
    what: 'charge a pass for which a new one may have been sold',
    given: emptyPass,
    open: onTicket('Charge'),
    meanwhile: sellAtTheBar,
    press: button('Charge membership'),
    booked: salesTo,
    after: 1,
  },
  {
    what: 'replace an empty pass by a custom membership',
    given: emptyPass,
    async open(page) {
      await onTicket('Charge')(page)
      await dialog(page).getByRole('tab', { name: 'Charge a custom membership' }).click()
      await dialog(page).getByLabel('Title').fill('Summer')
      await dialog(page).getByLabel('Number of days').fill('7')
    },
    meanwhile: charged,
    press: button('Charge membership'),
    booked: ({ tickets }) => tickets.map(({ name }) => name).includes('Summer'),
    after: true,
  },
  {
    what: 'sell another membership',
    given: emptyPass,
    open: sellMonthly,
    meanwhile: sellAtTheBar,
    press: button('Charge membership'),
    booked: salesTo,
    after: 1,
  },
  {
    what: 'sell a new pass in place of one that may have been charged',
    given: emptyPass,
    open: sellMonthly,
    unnoticed: ({ tickets }) => (tickets[0]!.credit = -4.5),
    meanwhile: charged,
    press: button('Charge membership'),
    booked: salesTo,
    after: 1,
  },
  {
    what: 'delete a pass',
    given: { ...pass, expires_at: day(-1) },
    open: onTicket('Delete'),
    meanwhile: ({ tickets }) => (tickets[0]!.expires_at = day(30)),
    press: button('Confirm removal'),
    closes: true,
    booked: ({ tickets }) => tickets.length,
    after: 0,
  },
  {
    what: 'take items from credit',
    given: { type: 'credit', credit: 20, full_credit: 50 },
    async open(page) {
      await onTicket('Edit balance')(page)
      await dialog(page).getByRole('tab', { name: 'Edit by using items' }).click()
      await dialog(page).getByLabel('Add a product').fill('gloves')
      await page.keyboard.press('Enter')
      await expect(dialog(page).locator('.sale-line')).toHaveCount(1)
    },
    meanwhile: ({ tickets }) => (tickets[0]!.credit = 2),
    press: button('Save'),
    booked: ({ tickets }) => tickets[0]!.credit < 20 && tickets[0]!.credit !== 2,
    after: true,
  },
  {
    what: 'correct the number of a card',
    given: withCard,
    async open(page, { id }) {
      await cardRow(page, 'Card number').getByRole('button', { name: 'Change card' }).click()
      await dialog(page).getByRole('textbox').fill(`${id}`)
    },
    meanwhile: replaceCard,
    press: button('Save'),
    booked: ({ id, card_number, uuid }) => [card_number === `${id}`, uuid],
    after: [true, '04lost'],
    afterBoth: [true, '04new'],
  },
  {
    what: 'take a card away',
    given: withCard,
    open: (page) => cardRow(page, 'Card number').getByRole('button', { name: 'Delete card' }).click(),
    meanwhile: replaceCard,
    press: button('Confirm'),
    booked: ({ card_number }) => card_number,
    after: null,
  },
  {
    what: 'take a benefit card away',
    given: (client) => void (client.multisport_card = '85551234'),
    open: (page) => cardRow(page, 'MultiSport').getByRole('button', { name: 'Delete card' }).click(),
    meanwhile: (client) => (client.multisport_card = '85559999'),
    press: (page) => page.getByRole('button', { name: 'Confirm removal' }),
    booked: ({ multisport_card }) => multisport_card,
    after: null,
  },
  {
    what: 'delete a member who has credit and a bill',
    given(client, gym) {
      Object.assign(client.tickets[0]!, { type: 'credit', credit: 20, full_credit: 50, expires_at: null })
      accountOf(gym, client)!.products = [{ id: 1, name: 'Water', price: 2.5, count: 2, discount: 0 }] as never
    },
    async open(page, { tickets }) {
      await page.getByRole('main').getByRole('button', { name: 'Delete', exact: true }).first().click()
      await expect(dialog(page)).toContainText('Unpaid: 5.00 €')
      await expect(dialog(page)).toContainText(`${tickets[0]!.name}: 20.00 €`)
    },
    meanwhile: ({ tickets }) => (tickets[0]!.credit = 70),
    press: button('Confirm removal'),
    booked: (client, gym) => gym.clients.includes(client),
    after: false,
  },
  {
    what: 'write a note',
    tab: 'notes',
    given: ({ id }, gym) => void notesOf(gym, id).splice(0, 9, { id: 1, body: 'Yoga', updated_at: day() }),
    open: (page) => page.locator('main .note-card textarea').first().fill('Pays by card'),
    meanwhile: ({ id }, gym) => (notesOf(gym, id)[0]!.body = 'ALLERGIC TO LATEX'),
    press: (page) => page.locator('main .notes').getByRole('button', { name: 'Update' }),
    booked: ({ id }, gym) => notesOf(gym, id)[0]!.body,
    after: 'Pays by card',
    afterBoth: 'Pays by card\nALLERGIC TO LATEX',
  },
  {
    what: "write the profile's note",
    async open(page) {
      await page.getByRole('button', { name: 'Edit profile' }).first().click()
      await dialog(page).getByLabel('Note', { exact: true }).fill('Pays by card')
    },
    meanwhile: (client) => (client.note = 'ALLERGIC TO LATEX'),
    press: button('Update'),
    booked: ({ note }) => note,
    after: 'Pays by card',
    afterBoth: 'Pays by card\nALLERGIC TO LATEX',
  },
]

for (const {
  what,
  given = {},
  tab = '',
  open,
  unnoticed,
  meanwhile,
  press,
  closes,
  booked,
  after,
  afterBoth = after,
} of situations)
  test(`${what}: at once, or once staff have seen what a colleague changed`, async ({ page, service }) => {
    const gym = service.gyms[0]!
    const members = gym.clients.filter((client) => client.tickets.length === 1 && isInGym(client))
    const notice = page.locator('.v-snackbar__content')
    await signIn(page)
    for (const isAlone of [true, false]) {
      const client = members[Number(isAlone)]!
      if (typeof given === 'function') given(client, gym)
      else Object.assign(client.tickets[0]!, given)
      await page.goto(`/gym/clients/${client.id}?navigation=${tab}`)
      await open(page, client)
      await page.waitForLoadState('networkidle')
      if (isAlone) unnoticed?.(client)
      else {
        meanwhile(client, gym)
        const former = booked(client, gym)
        await press(page).click()
        await expect(notice).toContainText('changed in the meantime')
        expect(booked(client, gym)).toEqual(former)
        if (closes) {
          await expect(dialog(page)).toHaveCount(0)
          await open(page, client)
        }
      }
      await press(page).click()
      await expect.poll(() => booked(client, gym)).toEqual(isAlone ? after : afterBoth)
    }
  })

test('a membership that was hidden while its buyer registers is not sold', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const registered = () => gym.clients.find(({ user }) => user.name === 'Eva Malá')
  await signIn(page)
  await page.goto('/gym/clients')
  await page.getByRole('button', { name: 'Add new client' }).first().click()
  await dialog(page).getByRole('textbox', { name: 'Name and surname' }).fill('Eva Malá')
  const membership = dialog(page).locator('.v-select', { hasText: 'Charge membership' })
  await membership.click()
  await page.getByRole('option', { name: 'Monthly membership', exact: true }).click()
  gym.templates.find(({ name }) => name === 'Monthly membership')!.is_hidden = 1
  await button('Register the client')(page).click()
  await expect(page.locator('.v-snackbar__content')).toContainText('confirm again: No membership')
  await expect(membership).toContainText('No membership')
  expect(registered()).toBeUndefined()
  await button('Register the client')(page).click()
  await expect.poll(() => registered()?.tickets).toEqual([])
})
