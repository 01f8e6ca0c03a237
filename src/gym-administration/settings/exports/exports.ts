import { t } from '@/platform/texts'
import type { ExportPeriod, ExportType } from '@/store/automatic-exports'

export const periods: ExportPeriod[] = ['daily', 'weekly', 'monthly']
export const automaticExportableTypes: ExportType[] = [
  'employee_attendance',
  'clients_and_memberships',
  'client_attendance',
  'membership_sales',
  'product_sales',
  'product_sales_by_product_sheets',
]

export const periodText = (period: ExportPeriod) => t(`period_types.${period}`)
export const typeText = (type: ExportType) => t(`automatic_exportable_types.${type}`)
