import type Pusher from 'pusher-js'
import { useRoot } from '@/store'
import { config } from './config'
import type { SocketNotification } from './bus'
import { http } from './http'
import { useSession } from './session'

let client: Pusher | undefined
/** Counts the clients asked for, so that a late one of an older request is never built. */
let request = 0

function noteFailure() {
  useRoot().socketConnected = false
  useRoot().socketConnectPerformed = true
}

/** While it keeps silent nothing is pushed, and nobody knows. */
const PATIENCE = 10_000

/** Asks the service whether this person may listen to a private channel. */
async function authorise(socketId: string, channel: string) {
  const prefix = useSession().strategy === 'kavoroLocal' ? 'api/' : ''
  const form = new URLSearchParams({ socket_id: socketId, channel_name: channel })
  return (await http.post(`${prefix}broadcasting/auth`, form, { timeout: PATIENCE })).data
}

/**
 * Builds the application's one web-socket client, closing the former one first, and keeps the root store's connection
 * flags. Gives nothing when another client was asked for meanwhile, or none any more.
 */
export async function setGlobalWebSocket(): Promise<Pusher | undefined> {
  closeGlobalWebSocket()
  const mine = request
  const library = await import('pusher-js').catch(() => undefined)
  if (mine !== request) return undefined
  if (!library) return void noteFailure()

  const encrypted = String(config.websockets_encrypted) === 'true'
  client = new library.default(config.pusher_key, {
    cluster: 'mt1',
    wsHost: config.ws_host,
    wsPort: config.wss_port,
    wssPort: config.wss_port,
    forceTLS: encrypted,
    enabledTransports: encrypted ? ['ws', 'wss'] : ['ws'],
    enableStats: false,
    channelAuthorization: {
      endpoint: config.auth_endpoint,
      transport: 'ajax',
      customHandler({ socketId, channelName }, callback) {
        authorise(socketId, channelName).then(
          (authorisation) => callback(null, authorisation),
          (error) => callback(error, null),
        )
      },
    },
  })

  client.connection.bind('unavailable', noteFailure)
  client.connection.bind('failed', noteFailure)
  client.connection.bind('state_change', ({ current }: { current: string }) => {
    if (current !== 'connected') useRoot().hearsPushes = false
    if (current === 'disconnected') useRoot().socketConnected = false
  })
  return client
}

export const hasGlobalWebSocket = () => client !== undefined

/** Closes the client for good: what it still reports is ignored. */
export function closeGlobalWebSocket() {
  request++
  client?.connection.unbind()
  client?.disconnect()
  useRoot().hearsPushes = false
  client = undefined
}

/**
 * Hands over every notification that the service pushes to a person. Only now the socket counts as connected: one whose
 * channel is refused brings nothing. `onListening` is called each time that pushes begin to come.
 */
export function subscribeUser(
  socket: Pusher,
  userId: number,
  onPush: (push: SocketNotification) => void,
  onListening: () => void,
) {
  const channel = socket.subscribe(`private-App.User.${userId}`)
  channel.bind_global((event: string, push: unknown) => {
    const isNotification = !event.startsWith('pusher:') && typeof (push as SocketNotification)?.type === 'string'
    if (isNotification) onPush(push as SocketNotification)
  })
  channel.bind('pusher:subscription_succeeded', () => {
    useRoot().socketConnected = useRoot().hearsPushes = true
    onListening()
  })
  channel.bind('pusher:subscription_error', () => {
    if (socket === client) noteFailure()
  })
}
