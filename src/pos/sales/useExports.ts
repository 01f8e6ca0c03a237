/*
 * Offers the exports that fit the open tab and runs the chosen one. `entries` is computed from the
 * tab and the filter, so its functions hold the values of the filter from which they were made.
 * Each entry has either `save` or `print`, and `action` handles both: it awaits the work and
 * announces success for files only.
 */
import { computed } from 'vue'
import { useAction } from '@/core/action'
import { bus } from '@/platform/bus'
import type { TextKey } from '@/platform/texts'
import { useOnlinePayments } from '@/store/online-payments'
import { useOrders } from '@/store/orders'
import { useProducts } from '@/store/products'
import { useTickets } from '@/store/tickets'
import { printSalesReport, printVatReport } from './reports'
import type { AskedSales, SalesTab } from './useSalesFilter'

interface Export {
  text: TextKey
  /** Fetches the export as a file. */
  save?: () => Promise<unknown>
  /** Prints what the list sums up to. */
  print?: () => Promise<void>
}

/** The files and printed reports of the filtered sales. Files never contain hidden sales. */
export function useExports(tab: () => SalesTab, filter: () => AskedSales) {
  const orders = useOrders()
  const tickets = useTickets()
  const products = useProducts()

  const entries = computed((): Export[] => {
    const { from, to, staff, methods, visibility, pending, ...goods } = filter()
    // Values go to the store actions by position, so the order in these tuples matters.
    const range = [from, to, staff, methods] as const
    const sold = [...range, goods.categories, goods.products] as const

    switch (tab()) {
      case 'orders-list':
        return [
          {
            text: 'download_documents_in_period',
            // Only the days count here; staff and payment methods don't narrow these documents.
            save: () => useOnlinePayments().downloadDocuments([from, to, 'internal']),
          },
          {
            text: 'sales_report',
            // Printed reports also get `visibility` and `pending`, which the files of the other
            // tabs don't.
            print: async () =>
              printSalesReport((await orders.getOrdersSalesReport([...range, visibility, pending])).data, from, to),
          },
          {
            text: 'total_sales_plus_vat',
            print: async () =>
              printVatReport((await orders.getOrdersVatSalesReport([...range, visibility, pending])).data, from, to),
          },
        ]
      case 'tickets-list':
        return [
          { text: 'export_filtered_sales', save: () => tickets.exportTicketSales([...range]) },
          { text: 'total_sales_plus_vat', save: () => tickets.exportTotalVat([...range]) },
        ]
      case 'products-list':
        return [
          { text: 'export_in_sheets', save: () => products.exportProductSales([...sold]) },
          { text: 'export_items_in_one_sheet', save: () => products.exportOneListProductSales([...sold]) },
          { text: 'total_sales_plus_vat', save: () => products.exportTotalVat([...sold]) },
        ]
      // Canceled products and daily closings have nothing to export.
      default:
        return []
    }
  })

  const action = useAction(async ({ save, print }: Export) => {
    // A rejected print or download ends the function, so no success is announced for it. Entries
    // that only print return without a message.
    await print?.()
    if (!save) return
    await save()
    bus.emit('notifyActionSuccess')
  })
  return { entries, action }
}
