import Pusher from 'pusher-js'
import { expect, it, vi } from 'vitest'
import { closeGlobalWebSocket, setGlobalWebSocket, subscribeUser } from './websocket'

it('hears a push once after connecting anew, and none for whoever was signed in before', async () => {
  vi.spyOn(Pusher.prototype, 'connect').mockReturnValue()
  const heard = vi.fn()
  for (const userId of [1, 2, 2]) subscribeUser((await setGlobalWebSocket())!, userId, heard, () => {})
  for (const channel of Pusher.instances.at(-1)!.allChannels()) channel.emit('push', { type: channel.name })
  expect(heard.mock.calls).toEqual([[{ type: 'private-App.User.2' }]])
  closeGlobalWebSocket()
})
