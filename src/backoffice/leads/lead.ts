import { nearest } from '@/core/search'
import { webAddress } from '@/core/sites'
import { asksService } from '@/shell/widgets/cleanHtml'
import type { MarketingEntry } from '@/store/admin/marketing_entries'

/** The colours of the chips; a lead that was only created has none. */
const statusColors: Record<string, string> = {
  registered: 'warning',
  handling: 'success',
  idle: 'warning',
  irresponsive: 'error',
  forbidden: 'error',
}
export const statusColor = (status: string) => statusColors[status]

const priorityColors = ['#9e9e9e', '#ff9800', '#2196f3', '#4caf50']
export const priorityColor = (priority: number) => priorityColors[Math.min(Math.max(priority, 0), 3)]!

/** The leads whose name, phone number or e-mail comes near what was typed, the nearest first. */
export const findLeads = (leads: MarketingEntry[], typed: string) =>
  nearest(leads, ({ name, phone_number, email }) => [name, phone_number, email], typed)

/**
 * The address under which a lead's website can be shown in a frame. It has to be encrypted, as the client itself is,
 * and must never be the client or the service.
 */
export function framedAddress(web: string | null) {
  const address = webAddress(web)?.replace(/^http:/, 'https:')
  return address && !asksService(address) ? address : undefined
}
