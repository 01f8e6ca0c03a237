import { computed, ref, watch } from 'vue'
import { useForm } from '@/core/form'
import { formatMoney } from '@/core/formats'
import { usePermissions } from '@/core/permissions'
import { totalOf } from '@/core/sums'
import { useSwitches } from '@/core/switches'
import { t } from '@/platform/texts'
import { followCard } from '@/pos/terminals/followCard'
import { useTerminal } from '@/pos/terminals/useTerminal'
import { useClients } from '@/store/clients'
import type { TicketTemplate } from '@/store/tickets'
import { startsPayment, waysToCharge, type ChargeChoices } from './charge'

/** Named as the service knows them, so that its refusals stand at the fields. */
interface SaleValues {
  ticket: number | null
  activates_at: string | null
  charge_empty_ticket: 0 | 1
  price: number | string | null
  discount_percent: number | string | null
  charge_modifier_months: number | null
}

interface Options {
  clientId: number
  /** The template that is chosen at first. */
  templateId: number | null
  /** The ticket that is charged again; without one the client gets a new one. */
  chargedId?: number
  choices: ChargeChoices
  templates: () => TicketTemplate[] | undefined
  /** The client's discount on a template, in percent. */
  discountOf: (templateId: number) => number
  /** Right before the sale, stops it when the price or what the client has is no longer as shown. */
  check: (price: () => string[]) => Promise<unknown>
}

/** A ticket that is sold from a template: what is chosen and typed, what follows from it, and how it can be saved. */
export function useTemplateSale({ clientId, templateId, chargedId, choices, templates, discountOf, check }: Options) {
  const clients = useClients()
  const permissions = usePermissions()
  const switches = useSwitches()
  const { terminalId, isForTerminal, waitForTerminals } = useTerminal(() => method.value)
  const charge_print = ref<boolean | string | null>(false)

  const blank: SaleValues = {
    ticket: templateId,
    activates_at: null,
    charge_empty_ticket: 0,
    price: null,
    discount_percent: 0,
    charge_modifier_months: null,
  }
  const form = useForm(blank, {
    async save(values): Promise<unknown> {
      const isGiven = choices.saleEvidence === 'no_sale_evidence'
      await check(() => (template.value ? (isGiven ? [] : [formatMoney(total())]) : [t('no_ticket')]))
      if (!startsNoPayment.value) await waitForTerminals()
      const terminal = startsNoPayment.value || !total() ? null : terminalId.value
      const terms = [
        charge_print.value,
        method.value,
        terminal,
        permissions.isOwnerOrHasPermissionTo('change_price_of_products') ? values.price : null,
        values.discount_percent ?? 0,
        choices.saleEvidence,
        values.charge_modifier_months,
      ] as const
      const request = chargedId
        ? clients.chargeTicket([clientId, values.ticket!, chargedId, values.activates_at, ...terms])
        : clients.addTicket([clientId, values.ticket!, values.activates_at, values.charge_empty_ticket, ...terms])
      const charge = { method: startsNoPayment.value ? null : method.value, amount: total(), terminalId: terminal }
      return followCard(request, charge, () => ['client_ticket', clientId])
    },
  })
  const { values } = form

  const template = computed(() => templates()?.find(({ id }) => id === values.ticket))
  const isMembership = computed(() => Boolean(template.value?.ticket_membership_id))
  /** Instalments are paid later. So no payment by card may start here, whatever the usual method is. */
  const method = computed(() => (isMembership.value ? 'cash' : choices.paymentMethod))
  /** No payment by card can start with this sale. */
  const startsNoPayment = computed(() => Boolean(values.charge_empty_ticket || choices.saleEvidence))

  const total = () => totalOf([{ price: values.price ?? 0, discount: values.discount_percent }])

  watch(
    () => template.value?.id,
    () => {
      values.charge_modifier_months = template.value?.charge_modifier_months ?? null
      if (isMembership.value) Object.assign(choices, { saleEvidence: null, paymentMethod: 'cash' })
    },
    { immediate: true },
  )
  /** Choosing another template sets its price and discount. When they are loaded again, typed ones stay. */
  const follow = (key: 'price' | 'discount_percent', current: () => number | string | null) =>
    watch(
      () => [template.value?.id, current()] as const,
      ([id, value], former) => {
        if (!former || id !== former[0] || Number(values[key]) === Number(former[1])) values[key] = value
      },
      { immediate: true },
    )
  follow('price', () => template.value?.price ?? null)
  follow('discount_percent', () => (template.value ? discountOf(template.value.id) : 0))

  const sale = computed(() => ({
    template: template.value,
    saleEvidence: choices.saleEvidence,
    paymentMethod: method.value,
    isEmpty: Boolean(values.charge_empty_ticket),
    terminal: isForTerminal.value ? terminalId.value : undefined,
    prints: switches.enablePrinting,
    printedMethods: switches.printReceiptPaymentMethods,
  }))

  return {
    form,
    get terminal() {
      return terminalId.value
    },
    set terminal(id) {
      terminalId.value = id
    },
    /** The payment method is one for the card terminals. */
    get usesTerminal() {
      return isForTerminal.value
    },
    get template() {
      return template.value
    },
    /** It is paid in instalments. */
    get isMembership() {
      return isMembership.value
    },
    get total() {
      return total()
    },
    /** Somebody has typed another price or discount than the template's. */
    get isTyped() {
      const { price, id } = template.value ?? {}
      if (!id) return false
      return Number(values.price) !== Number(price) || Number(values.discount_percent) !== discountOf(id)
    },
    /** Somebody hands over money now. */
    get takesCash() {
      const { paymentMethod, saleEvidence } = choices
      return paymentMethod === 'cash' && saleEvidence !== 'add_to_receipt' && !values.charge_empty_ticket
    },
    get startsPayment() {
      return startsPayment(sale.value)
    },
    get ways() {
      return waysToCharge(sale.value)
    },
    /** The gym's point of sale prints the receipt of a template that it knows, else this device does. */
    save(prints: boolean) {
      charge_print.value = prints && (template.value?.dotypos_foreign_id ?? null)
      return form.save()
    },
  }
}
