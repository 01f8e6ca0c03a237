import { beepRequests, isInGym } from '../service/demo/visits'
import { expect, signIn, test } from './journey'

test('reception lets somebody in who asks with the phone, and refuses another one', async ({ page, service }) => {
  const gym = service.gyms[0]!
  const [first, second] = beepRequests(gym).map(({ requestable }) => requestable)
  const inside = (id: number) => isInGym(gym.clients.find((client) => client.id === id)!)
  const requestOf = ({ user }: typeof first & object) => page.getByRole('listitem').filter({ hasText: user.name })
  const count = page.getByRole('button', { name: /^Present clients/ })

  await signIn(page, 'manager')
  await expect.poll(() => service.sockets.isListening(2)).toBe(true)
  const before = Number((await count.getAttribute('aria-label'))!.split(': ')[1])

  await requestOf(first!).getByRole('button', { name: 'Confirm the request' }).click()
  await expect(requestOf(first!).getByRole('button', { name: 'Confirm the request' })).toHaveCount(0)
  await expect(count).toHaveAccessibleName(`Present clients: ${before + 1}`)
  await requestOf(second!).getByRole('button', { name: 'Reject the request' }).click()
  await expect(page.getByRole('heading', { name: 'Check-in requests' })).toHaveCount(0)
  expect([inside(first!.id), inside(second!.id)]).toEqual([true, false])

  await count.click()
  await expect(page.getByRole('link', { name: `${first!.user.name} Check-in a few seconds ago` })).toBeVisible()
})
