import { useRouter } from 'vue-router'
import { bus } from '@/platform/bus'
import { t, type TextKey } from '@/platform/texts'
import { useRoot } from '@/store'

/** The fields of a check-in that the actions below need. */
interface Beep {
  status: string
  pip_id: number
  user: { id: number; name: string }
  products?: object[] | null
}

// ---- How a check-in reads ----

export function statusToText(status: string, flags: string[] = []): string {
  if (flags.includes('noticket')) return t('no_ticket')
  if (status === 'active') return t('membership_active')
  return status === 'notActive' ? t('membership_unactive') : t('enter_necessary_information')
}

const choices: Record<string, TextKey> = {
  productselect: 'choose_products',
  ticketselect: 'choose_ticket',
  sauna: 'choose_sauna_or_solarium',
  solarium: 'choose_sauna_or_solarium',
}
/** What a check-in waits for; nothing when it is complete. */
export const statusToSubText = (status: string) => choices[status] && t(choices[status])

/** The colour of a check-in. Text on it is white, but black on yellow, or it couldn't be read. */
export function statusToColor(status: string, appliedRules: unknown[] = [], flags: string[] = []): string {
  if (flags.includes('noticket')) return '#FFEB3B'
  if (status === 'active') return appliedRules.length ? '#B85C00' : '#2E7D32'
  return status === 'notActive' ? '#C62828' : '#1565C0'
}

const methods: Record<string, { text: TextKey; icon: string }> = {
  manual: { text: 'manual_beep', icon: 'mdi-cursor-default-click' },
  mobile: { text: 'mobile_beep', icon: 'mdi-cellphone-nfc' },
  automatic: { text: 'automatic_beep', icon: 'mdi-auto-fix' },
  lockpoint: { text: 'door_locks', icon: 'mdi-turnstile-outline' },
  ttlock: { text: 'door_locks', icon: 'mdi-turnstile-outline' },
}
const cardReader = { text: 'normal_beep', icon: 'mdi-rss' } as const
export const methodToText = (method: string) => t((methods[method] ?? cardReader).text)
export const methodToIcon = (method: string) => (methods[method] ?? cardReader).icon

const flagTexts: Record<string, TextKey> = {
  noticket: 'beep_flags.noticket',
  lastenter: 'beep_flags.last_enter',
  manual: 'beep_flags.manual',
  products: 'beep_flags.cash_bill_payment',
  notpaid: 'beep_flags.unpaid',
  ticket_only_check: 'beep_flags.ticket_only_check',
}
/** "notpaid:12.50" names what is owed. A flag that means nothing to staff has no text. */
export function flagToText(flag: string): string | undefined {
  const owed = flag.split('notpaid:')[1]
  if (owed) return `${t('beep_flags.unpaid')} ${owed.replace('.', ',')} ${useRoot().myGym?.currency ?? ''}`.trim()
  return flagTexts[flag] && t(flagTexts[flag])
}

/** Whether somebody comes in or leaves next. The latest check-in stands first. */
export const nextInout = (pips?: { inout: 'in' | 'out'; created_at?: string }[] | null) =>
  pips?.[0]?.inout === 'in' ? 'out' : 'in'

// ---- What a click on a check-in does ----

/** Opens the sale with what the client has chosen. */
export const updateBeepProducts = ({ user, products }: Pick<Beep, 'user' | 'products'>) =>
  bus.emit('showGlobalProducts', ['beep', user.id, user.name, 'client', null, products ?? []])

/** `const handleBeepAction = useBeepAction()`: asks for what the check-in waits for, else opens its client. */
export function useBeepAction() {
  const router = useRouter()
  return (beep: Beep) => {
    const { status, pip_id, user } = beep
    if (status === 'productselect') updateBeepProducts(beep)
    else if (status === 'ticketselect') bus.emit('showTicketSelect', [pip_id, user.id, user.name])
    else if (status === 'sauna' || status === 'solarium')
      bus.emit('showModuleSelect', [pip_id, user.id, user.name, status])
    else router.push(`/gym/clients/${user.id}`)
  }
}
