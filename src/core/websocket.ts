import type Pusher from 'pusher-js'
import type { SocketNotification } from '@/platform/bus'
import { config } from '@/platform/config'
import { http } from '@/platform/http'
import { useRoot } from '@/store'
import { useRetry } from './retry'
import { useSession } from './session'

/** Always the same one, since the library never releases a client. */
let client: Pusher | undefined
let isOpen = false
/** The number of the current connection. Answers that belong to an older one are ignored. */
let request = 0

function noteFailure() {
  useRoot().socketConnected = false
  useRoot().socketConnectPerformed = true
}

/** Until the service has answered, no pushes come, so it mustn't take long. */
const PATIENCE = 10_000

/** Asks the service whether this person may listen to a private channel. */
async function authorise(socketId: string, channel: string) {
  const prefix = useSession().strategy === 'kavoroLocal' ? 'api/' : ''
  const form = new URLSearchParams({ socket_id: socketId, channel_name: channel })
  return (await http.post(`${prefix}broadcasting/auth`, form, { timeout: PATIENCE })).data
}

/**
 * A server that restarts closes each connection with a code that asks for a new one at once. The library does so
 * without a pause, a hundred times a second from every open page. Here it stops instead, and tries again after pauses
 * that grow.
 */
function pauseBetweenAttempts(socket: Pusher) {
  const retry = useRetry(() => isOpen && socket.connect())
  const stop = () => socket.disconnect()
  socket.connection.bind('error', (error: { data?: { code: number }; error?: { data?: { code: number } } }) => {
    const code = (error.error ?? error).data?.code ?? 0
    if (code < 4200) return
    stop()
    queueMicrotask(stop) // if it closed before its first message, the library plans the next attempt only after this
    retry.later()
  })
  socket.bind('pusher:subscription_succeeded', retry.done)
}

/** A connection can be dead without notice. After so long without a message the library asks, and expects an answer. */
const signsOfLife = { activityTimeout: 10_000, pongTimeout: 5_000, unavailableTimeout: 5_000 }

function build(Library: typeof Pusher) {
  const encrypted = String(config.websockets_encrypted) === 'true'
  const built = new Library(config.pusher_key, {
    ...signsOfLife,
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
        const mine = request
        authorise(socketId, channelName).then(
          (authorisation) => mine === request && callback(null, authorisation),
          (error) => mine === request && callback(error, null),
        )
      },
    },
  })

  pauseBetweenAttempts(built)
  built.connection.bind('unavailable', noteFailure)
  built.connection.bind('failed', noteFailure)
  built.connection.bind('state_change', ({ current }: { current: string }) => {
    if (current !== 'connected') useRoot().hearsPushes = false
    if (current === 'disconnected' && isOpen) useRoot().socketConnected = false
  })
  return built
}

/**
 * Connects the web socket anew, and notes in the root store whether that fails. Gives nothing when it was called again
 * or closed meanwhile.
 */
export async function setGlobalWebSocket(): Promise<Pusher | undefined> {
  closeGlobalWebSocket()
  const mine = request
  const library = await import('pusher-js').catch(() => undefined)
  if (mine !== request) return undefined
  if (!library) return void noteFailure()
  isOpen = true
  client ??= build(library.default)
  client.connect()
  return client
}

export const hasGlobalWebSocket = () => isOpen

/** Closes the connection and forgets who listened. */
export function closeGlobalWebSocket() {
  request++
  isOpen = false
  client?.disconnect()
  for (const channel of client?.allChannels() ?? []) {
    channel.unbind_all()
    client!.unsubscribe(channel.name)
  }
  useRoot().hearsPushes = false
}

/**
 * Listens to what the service pushes to a person. Only then the socket counts as connected, since the service can
 * refuse this. `onListening` is called each time that pushes begin to come.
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
  channel.bind('pusher:subscription_error', noteFailure)
}
