import { beepsOf, checkInAndTell } from '../service/desk'
import { freeNumbers, genderOf, occupyLocker } from '../service/lockers'
import { isValid, isInGym } from '../service/visits'
import { expect, listens, signIn, test } from './journey'

test('a locker is given, changed and freed', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const board = page.locator('.v-card', { has: page.getByText('Lockers', { exact: true }) }).last()
  const locker = (name: RegExp) => board.getByRole('button', { name }).first()
  const holder = gym.clients.find(
    (client) => isInGym(client) && gym.occupiedLockers.some(({ clientId }) => clientId === client.id),
  )!
  const held = () => gym.occupiedLockers.find(({ clientId }) => clientId === holder.id)
  const byHand = () => gym.occupiedLockers.filter(({ clientId }) => clientId === null).length

  await signIn(page, 'manager')
  const before = byHand()
  await locker(/^20: Free/).click()
  await expect(locker(/^20: Occupied/)).toBeVisible()
  expect(byHand()).toBe(before + 1)
  await locker(/^20: Occupied/).click()
  await expect(locker(/^20: Occupied/)).toHaveCount(0)
  expect(byHand()).toBe(before)

  // Another desk has given the locker to somebody meanwhile.
  occupyLocker(gym, { group: gym.lockerGroups[0]!.id, gender: 'men', number: 20, clientId: null })
  await locker(/^20: Free/).click()
  await expect(page.getByText('Fitness 20 (Men): Occupied')).toBeVisible()
  await expect(locker(/^20: Occupied/)).toBeVisible()
  expect(byHand()).toBe(before + 1)

  const from = held()!.number
  await locker(new RegExp(`^${from}: Occupied ${holder.user.name}`)).click()
  await page.locator('.locker-card').getByRole('button', { name: 'Change locker' }).click()
  await page.getByRole('button', { name: '25: Click to change' }).click()
  await expect(locker(new RegExp(`^25: Occupied ${holder.user.name}`))).toBeVisible()
  expect(held()!.number).toBe(25)

  // On every other page the same board stands in a menu.
  await page.getByRole('link', { name: 'Clients', exact: true }).click()
  await page.getByRole('button', { name: 'Lockers', exact: true }).click()
  await locker(/^25: Occupied/).click()
  await page.locator('.locker-card').getByRole('button', { name: 'Change locker' }).click()
  await page.getByRole('button', { name: '26: Click to change' }).click()
  await locker(new RegExp(`^26: Occupied ${holder.user.name}`)).click()
  await page.locator('.locker-card').getByRole('button', { name: 'Release' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click()
  await expect(locker(new RegExp(`^26: Occupied ${holder.user.name}`))).toHaveCount(0)
  expect(held()).toBe(undefined)
})

test('whoever gets another locker right after coming in is told its number', async ({ page, service }) => {
  const client = service.gyms[0]!.clients.find((one) => !isInGym(one) && one.tickets.some(isValid))!
  const dialog = page.getByRole('dialog')
  const change = dialog.getByRole('button', { name: 'Change locker' })
  await signIn(page, 'manager')
  await listens(service, 'manager')
  await page.getByPlaceholder('Start typing the client name').fill(client.user.name)
  await page.locator('.search-results').getByRole('button', { name: 'Check-in' }).first().click()
  await dialog.getByRole('button', { name: 'Register manual check-in/out' }).click()
  await change.click()
  await expect(change, 'the menu stands here, not at the same entry behind the dialog').toHaveAttribute(
    'aria-expanded',
    'true',
  )
  await page.getByRole('button', { name: '27: Click to change', exact: true }).click()
  await expect(dialog).toContainText('Fitness\u00a027')
})

test('the history of the lockers shows who had them on a day', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const { number, clientId } = gym.occupiedLockers.find((locker) => locker.clientId && locker.gender === 'men')!
  const holder = gym.clients.find(({ id }) => id === clientId)!
  const [visit] = beepsOf(gym, (beep) => beep.client_id === clientId && beep.locker_number === number)
  const locker = page.getByRole('listitem').filter({ hasText: `Locker number ${number} (Man)` })

  await signIn(page)
  await page.getByRole('link', { name: 'History' }).first().click()
  const day = page.getByLabel('Date from')
  await day.fill(visit!.created_at.slice(0, 10).split('-').toReversed().join('.')) // shortly after midnight it was yesterday
  await day.press('Tab')
  await expect(locker.getByRole('link', { name: holder.user.name }).first()).toBeVisible()

  await day.fill('01.01.2020')
  await day.press('Tab')
  await expect(page.getByText('We could not find any results')).toBeVisible()
  await expect(locker).toHaveCount(0)

  await page.getByRole('tab', { name: 'Wellness' }).click()
  await expect(page).toHaveURL(new RegExp(`locker-group-${gym.lockerGroups[1]!.id}`))
  await page.reload()
  await expect(page.getByRole('tab', { name: 'Wellness' })).toHaveAttribute('aria-selected', 'true')
  await expect(day).toHaveValue('01.01.2020')
})

test('a locker that another desk has released belongs only to its next holder', async ({ page, context, service }) => {
  const gym = service.gyms[0]!
  const [visit] = beepsOf(gym, ({ inout, pip_link, locker_number }) =>
    Boolean(inout === 'in' && !pip_link && locker_number),
  )
  const { clientId, ...locker } = gym.occupiedLockers.find((one) => one.clientId === visit!.client_id)!
  const holder = gym.clients.find(({ id }) => id === clientId)!
  const next = gym.clients.find(
    (one) => !isInGym(one) && one.tickets.some(isValid) && genderOf(one.user.gender) === locker.gender,
  )!
  const lockerOf = ({ user }: typeof holder) =>
    page.locator('.beep', { hasText: user.name }).first().locator('.beep-locker')
  const number = new RegExp(`\\s${locker.number}$`)
  await signIn(page, 'manager')
  await listens(service, 'manager')
  await expect(lockerOf(holder)).toHaveText(number)

  const desk = await context.newPage()
  await desk.goto('/')
  await desk.getByRole('button', { name: new RegExp(`^${locker.number}: Occupied ${holder.user.name}`) }).click()
  await desk.locator('.locker-card').getByRole('button', { name: 'Release' }).click()
  await desk.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click()
  await expect.poll(() => gym.occupiedLockers.some((one) => one.clientId === clientId)).toBe(false)
  const group = gym.lockerGroups.find(({ id }) => id === locker.group)!
  for (const free of freeNumbers(gym, group, locker.gender))
    if (free !== locker.number) occupyLocker(gym, { ...locker, number: free, clientId: null })
  checkInAndTell(service, gym, next)
  await expect(lockerOf(next)).toHaveText(number)
  await expect(lockerOf(holder)).toHaveCount(0)
})
