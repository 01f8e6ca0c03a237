import { shallowReactive } from 'vue'
import type { Paid } from './amounts'

/** The payments that are being refunded. If somebody closes the form and opens it again, it still has to wait. */
export const underWay = shallowReactive(new Set<Paid['id']>())
