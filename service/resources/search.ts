import type { Routes } from '../calls'
import { matches } from '../members'

export default {
  'GET api/v2/manager/search': ({ gym, query }) => {
    const text = query.get('search')?.trim() ?? ''
    if (!text) return { result: [] }
    const clients = gym.clients.filter(matches(text)).slice(0, 15)
    const tickets = gym.templates.filter(({ name }) => name.toLowerCase().includes(text.toLowerCase())).slice(0, 5)
    return {
      result: [
        ...(clients.length ? [{ header: 'Clients', name: 'Clients', type: 'client' }] : []),
        ...clients.map(({ id, user, card_number, beeps }) => ({
          type: 'client',
          id,
          name: user.name,
          email: user.email,
          card_number,
          pips: beeps.slice(0, 5).map(({ inout }) => ({ inout })),
        })),
        ...(tickets.length ? [{ header: 'Memberships', name: 'Memberships', type: 'ticket' }] : []),
        ...tickets.map(({ id, name }) => ({ type: 'ticket', id, name })),
      ],
    }
  },

  /** Everybody's connection ends, and their clients connect again. */
  'GET api/v2/manager/websockets/restart': ({ service }) => {
    service.sockets.drop()
    return {}
  },
} satisfies Routes
