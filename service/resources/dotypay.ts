import { done, forOwners, refuse, takes, type Call, type Routes } from '../calls'
import { find } from '../lists'
import { cancelDotypay, dotypay, dotypayPayments, isWaiting, startDotypay } from '../terminals'
import { at, newId, now } from '../time'

const OWNER = 'api/v2/owner/dotypay'
const MANAGER = 'api/v2/manager/dotypay'

/** What the cloud answers for a payment whose card was never read. */
const TIMED_OUT = 207

const paymentOf = ({ gym, params }: Call) => find(dotypayPayments(gym), params.id!)

function terminalsOf(cloudIdentifier: string) {
  const names = ['Reception', 'Bar'].map((place) => `${place} ${cloudIdentifier.slice(0, 8).toUpperCase()}`)
  return names.map((poi_id, index) => ({ id: newId(), poi_id, default_terminal: !index }))
}

export default {
  [`GET ${OWNER}`]: forOwners(({ gym }) => {
    const { connection, terminals } = dotypay(gym)
    return { dotypay_connect: connection, dotypay_terminals: terminals }
  }),

  [`POST ${OWNER}`]: takes(
    'api_key! cloud_identifier! payment_methods',
    forOwners(({ gym, body }) => {
      if (!body.api_key.startsWith('dp_')) refuse({ api_key: ['Dotypay knows no such key.'] })
      const state = dotypay(gym)
      state.connection = { id: state.connection?.id ?? newId(), ...body }
      if (!state.terminals.length) state.terminals = terminalsOf(body.cloud_identifier)
      return done()
    }),
  ),

  [`DELETE ${OWNER}/:id`]: forOwners(({ gym, params }) => {
    const state = dotypay(gym)
    find(state.connection ? [state.connection] : [], params.id!)
    Object.assign(state, { connection: null, terminals: [] })
    return done('Disconnected')
  }),

  [`POST ${OWNER}/terminals/synchronize`]: ({ gym }) => {
    const { connection, terminals } = dotypay(gym)
    if (!connection) return refuse({ dotypay: ['The gym has no Dotypay connection.'] })
    if (terminals.length < 3) terminals.push({ id: newId(), poi_id: 'Terrace N86-4473', default_terminal: false })
    return done('Synchronised')
  },

  [`PUT ${OWNER}/terminals/default`]: takes('terminal_id', ({ gym, body }) => {
    const { terminals } = dotypay(gym)
    const chosen = find(terminals, body.terminal_id)
    for (const terminal of terminals) terminal.default_terminal = terminal === chosen
    return done()
  }),

  /** Reception staff call this as well, so the secret key is left out. */
  [`GET ${MANAGER}/terminals`]: ({ gym }) => {
    const { connection, terminals } = dotypay(gym)
    return { terminals, payment_methods: connection?.payment_methods ?? null }
  },

  [`GET ${MANAGER}/terminals/diagnose`]: ({ gym }) => {
    const { connection, terminals } = dotypay(gym)
    if (!connection) return { status: 'incorrect_configuration' }
    if (!terminals.some(({ default_terminal }) => default_terminal)) return { status: 'terminal_mismatch' }
    const GlobalStatus = dotypayPayments(gym).some(isWaiting) ? 'Busy' : 'OK'
    return { status: { GlobalStatus, PrinterStatusType: 'OK' } }
  },

  [`GET ${MANAGER}/jwt/check`]: ({ gym }) => {
    const { connection } = dotypay(gym)
    if (!connection) return { payload: null }
    const { cloud_identifier } = connection
    return {
      payload: {
        issuer: 'Dotypay',
        cloudIdentifier: cloud_identifier,
        modules: ['payments', 'terminals'],
        issueDate: at(-30, '08:00'),
        expirationDate: at(335, '08:00'),
      },
    }
  },

  [`GET ${MANAGER}/payments/latest`]: ({ gym }) => ({ latest_payments: dotypayPayments(gym).slice(0, 10) }),

  [`GET ${MANAGER}/payments/:id`]: (call) => {
    const payment = paymentOf(call)
    if (isWaiting(payment)) return { payment_info: null }
    const { status, result_code = status === 'paid' ? 0 : TIMED_OUT } = payment
    return { payment_info: { SaleToPOIResponse: { TransactionStatusResponse: { ResultCode: result_code } } } }
  },

  [`POST ${MANAGER}/payments/:id`]: (call) => {
    const payment = paymentOf(call)
    if (payment.status === 'paid') refuse({ payment: ['This payment is paid already.'] })
    if (isWaiting(payment)) refuse({ payment: ['The terminal still waits for the card.'] })
    startDotypay(call.service, call.gym, payment)
    return done('Sent to the terminal')
  },

  [`POST ${MANAGER}/payments/:id/cancel`]: (call) => {
    const payment = paymentOf(call)
    if (!isWaiting(payment)) refuse({ payment: ['The terminal doesn’t wait for this payment.'] })
    cancelDotypay(call.service, call.gym, payment)
    return done('Cancelled')
  },

  [`POST ${MANAGER}/payments/:id/status`]: takes('status', (call) => {
    const { status } = call.body
    if (!['paid', 'failed'].includes(status)) refuse({ status: ['Unknown status.'] })
    const payment = paymentOf(call)
    Object.assign(payment, { status, paid_at: status === 'paid' ? (payment.paid_at ?? now()) : null })
    return done()
  }),
} satisfies Routes
