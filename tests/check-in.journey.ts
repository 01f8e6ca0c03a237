import { holds, isInGym } from '../service/demo/visits'
import { expect, holdBack, signIn, test } from './journey'

test('a card at the door is told at the desk, on the way in and out', async ({ page, request, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(holds))!
  const read = (card: string) => request.post(`/api/v1/reader/pip/${gym.uuid}/${card}`)
  const message = page.locator('.v-snackbar__content')

  await signIn(page, 'manager')
  await expect.poll(() => service.sockets.isListening(2)).toBe(true)

  await read(client.uuid)
  const { number } = gym.occupiedLockers.find(({ clientId }) => clientId === client.id)!
  await expect(message).toContainText(`${client.user.name} Check-in: Fitness(${number})`)

  await read(client.uuid)
  await expect(message).toContainText(`${client.user.name} Check-out: Fitness(${number})`)
})

test('who comes in before the pushes do is at the desk, too', async ({ page, request, service }) => {
  const gym = service.gyms[0]!
  const client = gym.clients.find((one) => !isInGym(one) && one.tickets.some(holds))!
  const listen = await holdBack(page, '**/broadcasting/auth')
  await signIn(page)
  await expect(page.locator('.beeps .beep-name').first()).toBeVisible()
  await request.post(`/api/v1/reader/pip/${gym.uuid}/${client.uuid}`)
  listen()
  await expect(page.locator('.beeps').getByText(client.user.name)).toBeVisible()
})
