import { done, forOwners, numberOf, publicCall, refuse, takes, type Call, type Routes } from '../calls'
import { COMPANY, companyOf } from '../companies'
import { charges, comgatePayments, createDocument, type Document } from '../demo/online-payments'
import type { Gym } from '../gyms'
import { file, find, page } from '../lists'
import { pdf } from '../pdf'
import { refundCharge, refundRules, type RefundRule } from '../refunds'
import { isWithin } from '../sales'
import { perGym, perService } from '../state'
import { cents } from '../till'
import { newId, now } from '../time'

const GATEWAY = 'api/v2/owner/payment-gateway'
const RULES = 'api/v2/owner/settings/online-payments/refund-rules'
const PAYMENTS = 'api/v2/owner/online-payments'
/** The company on the documents is sent only with the refund rules of the payment gateway. */
const DOCUMENTS = `generate_stripe_documents ${COMPANY}`.replace(/!? |$/g, '? ')

const settings = perGym((gym) => ({
  comgate: gym.id === 1 ? { id: 1, merchant_id: '418200', merchant_secret: 'demo-4Hq9' } : null,
  generatesDocuments: '1',
}))

/** Owners at the gateway's own pages, and where each page leads back to. */
const onboardings = perService(() => new Map<string, { gym: Gym; returnTo: string }>())

const chargeOf = ({ gym, params }: Call) =>
  charges(gym).find(({ id }) => id === params.id) ?? refuse({ id: ['This payment no longer exists.'] }, 404)

/** What is given back, in the currency's own unit; never more than is left. */
function refundOf(body: Call['body'], left: number): number {
  const amount = numberOf(body.refund_amount)
  if (!(amount > 0)) refuse({ refund_amount: ['Enter an amount.'] })
  if (amount > left + 0.001) refuse({ refund_amount: [`At most ${left.toFixed(2)} can be refunded.`] })
  return amount
}

/** The documents of online payments. Those of the gym's own sales stand in their orders. */
const documentsOf = (gym: Gym): Document[] => [
  ...charges(gym).flatMap(({ invoice }) => (invoice ? [invoice, ...invoice.credit_notes] : [])),
  ...comgatePayments(gym).flatMap(({ documents }) => documents),
]
const saleDocumentsOf = (gym: Gym): Document[] =>
  gym.orders.flatMap(({ online_payment_documents, total_price_discounted, created_at }) =>
    online_payment_documents.map(({ id, number }) => ({
      id,
      number,
      created_at,
      lines: [`Invoice ${number}`, '', `Total: ${total_price_discounted.toFixed(2)} EUR`, created_at],
    })),
  )

const pdfFile = (name: string, lines: string[]) => file(`${name}.pdf`, pdf(lines), 'application/pdf')

const without = <Item extends { id: number }>(list: Item[], id: number) => list.filter((item) => item.id !== id)

export default {
  // ---- Connections and settings ----

  [`POST ${GATEWAY}/onboarding/start`]: forOwners(({ service, gym, headers }) => {
    const { profile } = gym
    if (profile.finished_stripe_onboarding)
      return { success: false, ...done('The payment gateway has everything it needs.') }
    profile.stripe_account_id ||= `acct_demo${newId()}`
    const token = crypto.randomUUID()
    const returnTo = new URL('/gym/administration/integrations', headers.get('Origin') ?? service.url)
    onboardings(service).set(token, { gym, returnTo: `${returnTo}?navigation=payment-gateway&onboarding=return` })
    return { success: true, redirect_url: `${service.url}/api/v2/payment-gateway/onboarding/${token}` }
  }),

  /** In place of the gateway's own pages: they are filled in at once, and the browser returns. */
  'GET api/v2/payment-gateway/onboarding/:token': publicCall(({ service, params }) => {
    const onboarding = onboardings(service).get(params.token!)
    if (!onboarding) return refuse({ token: ['This page has expired.'] }, 404)
    onboardings(service).delete(params.token!)
    onboarding.gym.profile.finished_stripe_onboarding = 1
    return Response.redirect(onboarding.returnTo)
  }),

  [`GET ${GATEWAY}/comgate/connect`]: forOwners(({ gym }) => ({ comgate_connect: settings(gym).comgate })),

  [`PUT ${GATEWAY}/comgate/connect`]: takes(
    'merchant_id merchant_secret!',
    forOwners(({ gym, body }) => {
      if (!/^\d+$/.test(body.merchant_id)) refuse({ merchant_id: ['The merchant ID is a number.'] })
      const state = settings(gym)
      state.comgate = { id: state.comgate?.id ?? newId(), ...body }
      return done()
    }),
  ),

  [`GET ${RULES}/:set`]: ({ gym, params }) => {
    const { generatesDocuments } = settings(gym)
    const list = refundRules(gym)[params.set!] ?? refuse({ refundable: ['There are no such rules.'] }, 404)
    const stripe_refund_rules = Object.fromEntries(
      ['event', 'reservation', 'ticket'].map((type) => [type, list.filter((rule) => rule.type === type)]),
    )
    return params.set === 'stripe'
      ? {
          stripe_refund_rules,
          generate_stripe_documents: generatesDocuments,
          stripe_billing_company: gym.profile.company,
        }
      : { stripe_refund_rules }
  },

  [`PUT ${RULES}`]: takes(
    `refundable refund_rules ${DOCUMENTS}`,
    forOwners(({ gym, body }) => {
      const { refundable, refund_rules, generate_stripe_documents, ...company } = body
      const state = settings(gym)
      if (!refundRules(gym)[refundable]) refuse({ refundable: ['There are no such rules.'] })
      if (
        refund_rules.some(
          (rule: RefundRule) => !(Number(rule.refund_percentage) >= 0 && Number(rule.refund_percentage) <= 100),
        )
      )
        refuse({ refund_rules: ['A refund is between 0 and 100 %.'] })
      if (refundable === 'stripe') {
        if (generate_stripe_documents === '1' && !company.company_name)
          refuse({ company_name: ['Invoices need the name of the company.'] })
        state.generatesDocuments = generate_stripe_documents
        gym.profile.company = companyOf(company)
      }
      refundRules(gym)[refundable] = refund_rules
      return done()
    }),
  ),

  // ---- Stripe ----

  [`GET ${PAYMENTS}/loader`]: ({ gym, query }) => {
    const all = charges(gym)
    const size = Number(query.get('items_per_page')) || 20
    const step = all.findIndex(({ id }) => id === query.get('stepping_charge'))
    const isBack = step >= 0 && !query.get('next')
    const start = isBack ? Math.max(0, step - size) : step + 1
    const end = isBack ? step : start + size
    return { charges: all.slice(start, end), has_more: isBack ? start > 0 : end < all.length }
  },

  [`GET ${PAYMENTS}/:id`]: (call) => {
    const charge = chargeOf(call)
    return { charge, invoice: charge.invoice, generate_stripe_documents: settings(call.gym).generatesDocuments }
  },

  [`POST ${PAYMENTS}/:id/refund`]: takes(
    'refund_amount',
    forOwners((call) => {
      const charge = chargeOf(call)
      if (charge.status === 'failed') refuse({ id: ['This payment was never made.'] })
      const amount = refundOf(call.body, (charge.amount - charge.amount_refunded) / 100)
      refundCharge(charge, amount)
      return done(`${amount.toFixed(2)} EUR were refunded`)
    }),
  ),

  [`POST ${PAYMENTS}/:id/invoices/generate`]: takes('send_email', (call) => {
    const charge = chargeOf(call)
    const { name, email } = charge.metadata
    if (charge.invoice) refuse({ id: ['This payment has its invoice already.'] })
    charge.invoice = { ...createDocument('Invoice', charge.amount / 100, name, now()), credit_notes: [] }
    if (call.body.send_email && email) call.service.mails.push(`mailto:${email}?subject=${charge.invoice.number}`)
    return done('Created')
  }),

  // ---- Comgate ----

  [`GET ${PAYMENTS}/comgate`]: ({ gym, query }) => {
    const filter = query.get('filter')
    const payments = comgatePayments(gym).filter(
      ({ recurring, comgate_payment_id }) =>
        (filter !== 'recurring_active' || recurring) && (filter !== 'recurring' || comgate_payment_id),
    )
    return { comgate_payments: page(payments, query.get('page'), query.get('per_page')) }
  },

  [`POST ${PAYMENTS}/comgate/:id/refund`]: takes(
    'refund_amount',
    forOwners(({ gym, params, body }) => {
      const payment = find(comgatePayments(gym), params.id!)
      if (payment.comgate_status !== 'PAID') refuse({ id: ['This payment was never made.'] })
      const amount = refundOf(body, payment.amount - payment.amount_refunded)
      payment.amount_refunded = cents(payment.amount_refunded + amount)
      payment.status_text = payment.amount_refunded < payment.amount ? 'partially_refunded' : 'refunded'
      payment.documents.push(createDocument('Credit note', amount, payment.customer_name, now()))
      return done(`${amount.toFixed(2)} EUR were refunded`)
    }),
  ),

  [`GET ${PAYMENTS}/comgate/:id/connected-documents`]: ({ gym, params }) => ({
    connected_documents: find(comgatePayments(gym), params.id!).documents,
  }),

  // ---- Documents ----

  [`GET ${PAYMENTS}/documents/:id/download`]: ({ gym, params }) => {
    const { number, lines } = find([...documentsOf(gym), ...saleDocumentsOf(gym)], params.id!)
    return pdfFile(number, lines)
  },

  [`POST ${PAYMENTS}/documents/range/download`]: takes('date_from date_to type', ({ gym, body }) => {
    const { date_from, date_to, type } = body
    const documents = (type === 'internal' ? saleDocumentsOf : documentsOf)(gym).filter(({ created_at }) =>
      isWithin(created_at, body),
    )
    if (!documents.length) refuse({ date_from: ['There are no documents in this period.'] })
    return pdfFile(
      `documents ${date_from} ${date_to}`,
      documents.map(({ lines }) => lines.filter(Boolean).join(', ')),
    )
  }),

  [`DELETE ${PAYMENTS}/documents/:id`]: ({ gym, params }) => {
    const { id } = find([...documentsOf(gym), ...saleDocumentsOf(gym)], params.id!)
    for (const charge of charges(gym))
      if (charge.invoice?.id === id) charge.invoice = null
      else if (charge.invoice) charge.invoice.credit_notes = without(charge.invoice.credit_notes, id)
    for (const payment of comgatePayments(gym)) payment.documents = without(payment.documents, id)
    for (const order of gym.orders) order.online_payment_documents = without(order.online_payment_documents, id)
    return done('Deleted')
  },
} satisfies Routes
