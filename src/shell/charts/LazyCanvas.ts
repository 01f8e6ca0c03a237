import { lazy } from '@/shell/lazy'

/** The library for charts is large, so it is fetched with the first chart. */
export const loadCanvas = () => import('./ChartCanvas.vue')
export default lazy(loadCanvas, { place: 'chart' })
