/*
 * Maps the addresses of the warehouse pages to their components. The components are imported
 * inside functions, so a page's code is loaded when its function is called.
 */
import type { Area } from '@/areas'

export default {
  pages: {
    '/gym/warehouse/receipt-cards': () => import('./stock/ReceiptCardsPage.vue'),
    '/gym/warehouse/stocktakings': () => import('./stock/StocktakingsPage.vue'),
    '/gym/warehouse/stocktakings/:id': () => import('./stock/StocktakingPage.vue'),
    '/gym/warehouse/products': () => import('./products/ProductsPage.vue'),
    '/gym/warehouse/suppliers': () => import('./SuppliersPage.vue'),
    '/gym/warehouse/supplies': () => import('./stock/SuppliesPage.vue'),
  },
} satisfies Area
