import dayjs from 'dayjs'
import type { Locator, Page } from '@playwright/test'
import { day } from '../service/time'
import { expect, holdBack, listens, signIn, test } from './journey'
import { dayIn, openAppointments, showMonth } from './months'

const middleOf = async (place: Locator) => {
  const { x, y, width, height } = (await place.boundingBox())!
  return [x + width / 2, y + height / 2] as const
}

async function fingerOn(page: Page) {
  const finger = await page.context().newCDPSession(page)
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: (readonly [x: number, y: number])[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y]) => ({ x, y })) })
}

test('the owner drags templates onto days, finds one of the classes, and removes several at once', async ({
  page,
  service,
}) => {
  await signIn(page)
  await page.goto('/gym/events')
  await listens(service) // everything may load again then, which ends a search
  await showMonth(page, day(1))
  const classes = page.locator('.event-tile')
  await expect(classes).not.toHaveCount(0)

  // The question tells how many classes and sign-ins would be lost, in case somebody selected all by mistake.
  await page.getByRole('button', { name: 'Select multiple' }).click()
  await page.getByRole('button', { name: 'Select all' }).click()
  await page.getByRole('button', { name: 'Delete selected' }).click()
  const question = page.getByRole('dialog')
  await expect(question).toContainText(`Delete selected: ${await classes.count()}`)
  await expect(question).toContainText(/Signed in: [1-9]/)
  await question.getByRole('button', { name: 'Cancel' }).click()

  // Repeated classes aren't made so far ahead, so the month is empty.
  const month = dayjs().startOf('month').add(2, 'month')
  await showMonth(page, month.format('YYYY-MM-DD'), day(1))
  await expect(page.getByText(month.format('MMMM YYYY'))).toBeVisible()
  await expect(classes).toHaveCount(0)

  const dayOf = (date: number) => dayIn(page, month.date(date).format('YYYY-MM-DD'))
  for (const [template, date] of [
    ['Spinning', 3],
    ['Evening yoga', 4],
    ['Body pump', 4],
  ] as const) {
    await page.getByRole('listitem').filter({ hasText: template }).hover()
    await page.mouse.down()
    await page.mouse.move(...(await middleOf(dayOf(date))), { steps: 5 })
    await page.mouse.up()
    const editor = page.getByRole('dialog')
    await expect(editor).toContainText(month.date(date).format('DD.MM.YYYY'))
    await editor.getByRole('button', { name: 'Save', exact: true }).click()
    await expect(dayOf(date).locator('.event-tile', { hasText: template })).toBeVisible()
  }

  // The search also finds a misspelled word.
  await page.getByPlaceholder("Search by name, time or trainer's name").fill('joga')
  await expect(classes).toHaveText([/Evening yoga.*19:15/])
  await page.getByPlaceholder("Search by name, time or trainer's name").fill('')
  await expect(classes).toHaveCount(3)

  await page.getByRole('button', { name: 'Select multiple' }).click()
  await dayOf(4).getByRole('checkbox', { name: 'Evening yoga' }).check()
  await dayOf(4).getByRole('checkbox', { name: 'Body pump' }).check()
  await expect(page.getByText('Selected events (2)')).toBeVisible()
  await page.getByRole('button', { name: 'Delete selected' }).click()
  await page.getByRole('button', { name: 'Confirm' }).click()
  await expect(classes).toHaveText([/Spinning/])
})

test('whoever is about to delete one day of a course reads that all its days go', async ({ page, service }) => {
  await signIn(page)
  await page.goto('/gym/events?event_calendar=event_calendar-4')
  await listens(service) // everything may load again then, which ends the marking
  await showMonth(page, day(3))
  await page.getByRole('button', { name: 'Select multiple' }).click()
  await page.getByRole('checkbox', { name: 'Self-defence for women' }).first().check()
  await page.getByRole('button', { name: 'Delete selected' }).click()
  await expect(page.getByRole('dialog')).toContainText('Delete selected: 1 (Self-defence for women: all days)')
})

test('people are signed in to a new class at its changed time, and an appointment shows who has signed in', async ({
  page,
}) => {
  await signIn(page)
  await page.goto('/gym/events')
  await page.locator('.calendar-toolbar .v-select').click()
  await page.getByRole('option', { name: 'Day', exact: true }).click()
  await page.getByRole('button', { name: 'Next', exact: true }).click()
  // The day begins with its first class, so its hours may move until the classes are there.
  await expect(page.locator('.events-calendar-body')).toHaveAttribute('aria-busy', 'false')
  await page.getByRole('button', { name: /^Create event .* 21:00/ }).click()
  await page.getByRole('combobox', { name: 'Select a template' }).click()
  await page.getByRole('option', { name: 'Spinning' }).click()
  await expect(page.getByLabel('Time from')).toHaveValue('21:00')
  await page.getByLabel('Time from').fill('2115')
  await page.getByRole('button', { name: 'Save and sign in clients' }).click()
  const dialog = page.getByRole('dialog')
  await expect(dialog).toContainText('Sign in to Spinning')
  await expect(dialog).toContainText(`${dayjs().add(1, 'day').format('DD.MM.YYYY')} 21:15`)
  await dialog.getByRole('button', { name: 'Cancel' }).click()

  // Attendance is often recorded afterwards, so people can be signed in to a new class in the past, too.
  await page.locator('.calendar-toolbar .v-select').click()
  await page.getByRole('option', { name: 'Month', exact: true }).click()
  await page.getByRole('button', { name: 'Previous', exact: true }).click()
  await page
    .getByRole('button', { name: /^Create event 01/ })
    .first()
    .click()
  await page.getByRole('combobox', { name: 'Select a template' }).click()
  await page.getByRole('option', { name: 'Spinning' }).click()
  await page.getByRole('button', { name: 'Save and sign in clients' }).click()
  await expect(dialog).toContainText('Sign in to Spinning')
  await dialog.getByRole('button', { name: 'Cancel' }).click()

  // The free part of the hour reacts to the pointer as well, and must not take the press on the appointment.
  await openAppointments(page)
  await page.getByRole('button', { name: '1h', exact: true }).click()
  const appointment = page.locator('.track-window .event-tile', { hasText: '08:30' })
  await appointment.scrollIntoViewIfNeeded()
  const { x, y } = (await appointment.boundingBox())!
  await page.mouse.move(x - 10, y + 20)
  await page.mouse.move(x + 10, y + 20, { steps: 5 })
  await page.mouse.down()
  await page.mouse.up()
  await expect(page.getByRole('tab', { name: 'Signed-in' })).toBeVisible()
})

test('an appointment that was dropped at the wrong time can be moved on before the calendar has loaded again', async ({
  page,
}) => {
  const releases: (() => void)[] = []
  await page.route(/variable-event$/, async (route) => {
    releases.push(await holdBack(page, /events\/index/))
    await route.continue()
  })
  const tile = (time: string) => page.locator('.track-window .event-tile', { hasText: time })
  const slot = (time: string) => page.getByRole('button', { name: `Create event ${time}` }).last()
  await signIn(page)
  await openAppointments(page)
  await tile('08:30').dragTo(slot('11:00'), { force: true })
  await expect(tile('11:00')).toBeVisible()
  await tile('11:00').dragTo(slot('11:30'), { force: true })
  releases[0]!()
  await expect(tile('11:30')).toBeVisible()
  releases[1]!()
})

test('wherever the calendar stops, it shows whole days, and only their buttons', async ({ page }) => {
  await signIn(page)
  const calendar = page.locator('.events-calendar-body')
  for (const width of [390, 820, 1024])
    for (const view of ['month', 'week']) {
      await page.setViewportSize({ width, height: 900 })
      await page.evaluate((stored) => localStorage.setItem('auth.events-defaultCalendarType', stored), view)
      await page.goto('/gym/events')
      await expect(calendar.locator('.day-today')).toBeVisible()
      const [stops, faults] = await calendar.evaluate((element) => {
        element.scrollIntoView()
        const stopped = new Set<number>()
        const found = new Set<string>()
        const area = element.getBoundingClientRect()
        const from = area.left + (element.querySelector('.day-hours')?.clientWidth ?? 0)
        for (let at = 0; at < element.scrollWidth; at += 40) {
          element.scrollLeft = at
          stopped.add(element.scrollLeft)
          for (const day of element.querySelectorAll('.day-label')) {
            const { left, right } = day.getBoundingClientRect()
            const button = day.querySelector('button')!
            const { x, y, width, height } = button.getBoundingClientRect()
            const isPressed = button.contains(document.elementFromPoint(x + width / 2, y + height / 2))
            const isCut = left < from - 6 || right > area.right + 6
            if (isCut && (isPressed || (left < area.right - 6 && right > from + 6)))
              found.add(`${button.ariaLabel} at ${element.scrollLeft}`)
          }
        }
        return [stopped.size, [...found]]
      })
      expect(stops).toBeGreaterThan(1)
      expect(faults, `${view} at ${width}`).toEqual([])
    }
})

test('in the evening, the days of the week still have their names', async ({ page }) => {
  await signIn(page)
  await page.evaluate(() => localStorage.setItem('auth.events-defaultCalendarType', 'week'))
  for (const width of [390, 820, 1440]) {
    await page.setViewportSize({ width, height: 900 })
    await page.goto('/gym/events')
    await page.getByText('22:00', { exact: true }).evaluate((hour) => hour.scrollIntoView({ block: 'center' }))
    await expect(page.locator('.day-today')).toBeInViewport()
  }
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })

  test('a finger moves an appointment to another room and time', async ({ page }) => {
    await signIn(page)
    await openAppointments(page)
    const [room, floor] = ['Treatment room', 'Gym floor'].map((name) =>
      page.locator('.track').filter({ has: page.getByRole('heading', { name }) }),
    )
    const appointment = { hasText: '08:30' }
    await page.getByRole('button', { name: 'Move', exact: true }).tap()

    const touch = await fingerOn(page)
    // A long press without a movement only opens the appointment.
    await touch('touchStart', await middleOf(room!.locator('.event-tile', appointment)))
    await expect(page.locator('.drag-image')).toBeVisible()
    await touch('touchEnd')
    const sheet = page.locator('.v-bottom-sheet')
    await expect(sheet).toContainText('08:30')
    await sheet.getByRole('button', { name: 'Close' }).tap()
    await expect(sheet).toHaveCount(0)

    const slot = floor!.getByRole('button', { name: 'Create event 09:15' })
    await slot.scrollIntoViewIfNeeded()
    await touch('touchStart', await middleOf(room!.locator('.event-tile', appointment)))
    await expect(page.locator('.drag-image')).toBeVisible()
    await touch('touchMove', await middleOf(slot))
    await expect(slot).toHaveCSS('opacity', '1')
    await touch('touchEnd')

    await expect(floor!.locator('.event-tile', { hasText: '09:15' })).toBeVisible()
    await expect(room!.locator('.event-tile', appointment)).toHaveCount(0)
  })
  test('a finger drags a template to a day beyond the edge, past which the week moves slowly', async ({ page }) => {
    await signIn(page)
    await page.evaluate(() => localStorage.setItem('auth.events-defaultCalendarType', 'week'))
    await page.goto('/gym/events')
    await page.getByRole('button', { name: 'Next', exact: true }).tap()
    const calendar = page.locator('.events-calendar-body')
    await expect(calendar.locator('.event-tile')).not.toHaveCount(0)
    await calendar.evaluate((element) => (element.scrollLeft = 0))
    const template = page.getByRole('listitem').filter({ hasText: 'Spinning' })
    await template.scrollIntoViewIfNeeded()

    const touch = await fingerOn(page)
    await touch('touchStart', await middleOf(template))
    await expect(page.locator('.drag-image')).toBeVisible()
    await touch('touchMove', [195, 20])
    const days = calendar.locator('.days-heads > .day-label')
    await expect.poll(async () => (await days.first().boundingBox())!.y).toBeGreaterThan(150)
    await touch('touchMove', [195, 400])

    const steps = calendar.evaluate(async (element) => {
      const found = []
      while (element.scrollLeft < element.scrollWidth - element.clientWidth - 1) {
        const before = element.scrollLeft
        await new Promise(requestAnimationFrame)
        found.push(element.scrollLeft - before)
      }
      return found
    })
    const [, y] = await middleOf(days.first())
    await touch('touchMove', [385, y])
    expect(Math.max(...(await steps))).toBeLessThan(30)
    await touch('touchMove', await middleOf(days.last()))
    await touch('touchEnd')
    const sunday = dayjs().add(7 - ((dayjs().day() + 6) % 7) + 6, 'day')
    await expect(page.getByRole('dialog')).toContainText(sunday.format('DD.MM.YYYY'))
  })
})
