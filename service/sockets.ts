import { createHmac, randomBytes, randomInt } from 'node:crypto'
import type { IncomingMessage, Server } from 'node:http'
import { WebSocketServer, type WebSocket } from 'ws'
import type { Session } from './sessions'

const secret = randomBytes(16).toString('hex')
const sign = (key: string, socketId: string, channel: string) =>
  `${key}:${createHmac('sha256', secret).update(`${socketId}:${channel}`).digest('hex')}`

/** Pushes to signed-in people over the Pusher channel protocol. */
export function createSockets() {
  const server = new WebSocketServer({ noServer: true })
  const listeners = new Map<string, Map<WebSocket, Session>>()
  const keys = new Map<string, string>()
  /** The session that belongs to each socket, by the socket's id. */
  const sessions = new Map<string, Session>()

  const send = (socket: WebSocket, event: string, data: unknown, channel?: string) =>
    socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }))

  function welcome(socket: WebSocket, key: string) {
    const socketId = `${randomInt(1e9)}.${randomInt(1e9)}`
    keys.set(socketId, key)
    send(socket, 'pusher:connection_established', { socket_id: socketId, activity_timeout: 120 })

    socket.on('message', (message) => {
      const { event, data } = JSON.parse(String(message))
      if (event === 'pusher:ping') return send(socket, 'pusher:pong', {})
      if (event === 'pusher:unsubscribe') return listeners.get(data.channel)?.delete(socket)
      if (event !== 'pusher:subscribe') return
      if (data.auth !== sign(key, socketId, data.channel))
        return send(socket, 'pusher:error', { code: 4009, message: 'Not authorised' })
      listeners.set(data.channel, (listeners.get(data.channel) ?? new Map()).set(socket, sessions.get(socketId)!))
      send(socket, 'pusher_internal:subscription_succeeded', {}, data.channel)
    })
    socket.on('close', () => {
      keys.delete(socketId)
      sessions.delete(socketId)
      for (const sockets of listeners.values()) sockets.delete(socket)
    })
  }

  return {
    attach(http: Server) {
      http.on('upgrade', (request: IncomingMessage, stream, head) => {
        const key = /^\/app\/([^/?]+)/.exec(request.url ?? '')?.[1]
        if (!key) return stream.destroy()
        server.handleUpgrade(request, stream, head, (socket) => welcome(socket, key))
      })
    },
    /** The permission to listen to a channel, which only its own person gets. */
    authorise(session: Session, socketId: string, channel: string) {
      const key = keys.get(socketId)
      if (!key || channel !== `private-App.User.${session.personId}`) return undefined
      sessions.set(socketId, session)
      return { auth: sign(key, socketId, channel) }
    },
    isListening: (personId: number) => Boolean(listeners.get(`private-App.User.${personId}`)?.size),
    /** Pushes a notification to the devices of one person; its kind is the last segment of a class path. */
    push(personId: number, kind: string, fields: object, isMeant: (session: Session) => boolean) {
      const channel = `private-App.User.${personId}`
      for (const [socket, session] of listeners.get(channel) ?? [])
        if (isMeant(session))
          send(socket, 'notification', { ...fields, type: `Kavoro\\Notifications\\${kind}` }, channel)
    },
    /** Drops every connection. */
    drop() {
      for (const socket of server.clients) socket.terminate()
    },
  }
}
