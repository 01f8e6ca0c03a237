import { lazy } from '@/shell/lazy'

/** The library of the charts comes with the first of them. */
export const loadCanvas = () => import('./ChartCanvas.vue')
export default lazy(loadCanvas, { place: 'chart' })
