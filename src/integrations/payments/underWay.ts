import { shallowReactive } from 'vue'
import type { Paid } from './amounts'

/** Payments of which something is being given back. Whoever closes the form meanwhile, and opens it again, has to wait. */
export const underWay = shallowReactive(new Set<Paid['id']>())
