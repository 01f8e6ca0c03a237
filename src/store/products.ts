import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { http, type Answer } from '@/core/http'
import type { CashRegister } from './cash-register-movements'

/** What the gym sells or uses. */
export interface Product {
  id: number
  name: string
  name_formatted: string
  type: 'goods' | 'goods_no_stock' | 'service' | 'ingredient'
  price: number
  /** How many are in stock. */
  sum: number
  /** The barcode. */
  identification: string | null
  category: string | null
  mandatory_products: number[]
  dotypos_foreign_id: string | null
}

export const useProducts = defineStore('products', () => ({
  /** What can be sold, for every product picker. */
  globalProducts: shallowRef<Product[]>([]),
  mostUsualProducts: shallowRef<Product[]>([]),
  /** When the list was loaded, as the gym writes dates. */
  lastSynchronizedProducts: ref<string | null>(null),
  criticalProductsCount: ref(0),

  getProductsList: (): Answer<{
    products: Product[]
    most_usual_products: Product[]
    cash_registers: CashRegister[]
  }> => http.get('api/v2/manager/products/list'),
}))
