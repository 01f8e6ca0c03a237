/*
 * Lists, creates, changes and deletes the exports that are sent regularly. Creating and updating
 * take the same period, types and addresses, with the id in front for an update. Nothing is stored
 * here, so a caller fetches the list again after a change.
 */
import { defineStore } from 'pinia'
import { completed, http, path, type Answer, type Messages } from '@/platform/http'

export type ExportPeriod = 'daily' | 'weekly' | 'monthly'
export type ExportType =
  | 'employee_attendance'
  | 'clients_and_memberships'
  | 'client_attendance'
  | 'membership_sales'
  | 'product_sales'
  | 'product_sales_by_product_sheets'

/** Exports that the service sends by e-mail. */
export interface AutomaticExport {
  id: number
  period: ExportPeriod
  types: ExportType[]
  emails: string[]
}

type ExportValues = [period: ExportPeriod, types: ExportType[], emails: string[]]

export const useAutomaticExports = defineStore('automatic-exports', () => ({
  // `completed` puts an empty list where an export comes without `types` or `emails`, so screens
  // can loop over both.
  getAutomaticExports: (): Answer<{ automatic_exports: AutomaticExport[] }> =>
    completed(http.get('api/v2/owner/automatic-exports'), { automatic_exports: [{ types: [], emails: [] }] }),

  storeAutomaticExport: ([period, types, emails]: ExportValues): Answer<Messages> =>
    http.post('api/v2/owner/automatic-exports', { period, types, emails }),

  // The body holds the period and both whole lists, even if one of them changed. To add an
  // address, pass the present ones along with it.
  updateAutomaticExport: ([id, period, types, emails]: [id: number, ...ExportValues]): Answer<Messages> =>
    http.put(path`api/v2/owner/automatic-exports/${id}`, { period, types, emails }),

  deleteAutomaticExport: ([id]: [id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/automatic-exports/${id}`),
}))
