import { reactive } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { isServiceDown } from '@/core/outage'

export const OFFLINE_COPY = '/offline-backup'

/** The way to the offline copy and back. */
export const detour = reactive<{
  /** The page that people were led away from. It stays mounted, with all that was typed, until another page opens. */
  resting?: { path: string; top: number }
  /** Where the end of the outage leads people back to. Undefined if they opened the offline copy themselves. */
  back?: string
}>({})

const ignore = () => {} // the router itself reports what went wrong

export function leadToOfflineCopy({ currentRoute, push, replace }: Router, back = currentRoute.value.fullPath) {
  if (currentRoute.value.path === OFFLINE_COPY) return
  detour.back = back
  const open = currentRoute.value.matched.length ? push : replace
  return open(OFFLINE_COPY).catch(ignore)
}

export function leadBack({ currentRoute, replace }: Router) {
  if (detour.back && currentRoute.value.path === OFFLINE_COPY) replace(detour.back).catch(ignore)
}

/**
 * Whether an outage leads to this page, and not the person's own choice. `detour.back` tells so when the service is
 * back before the offline copy has opened.
 */
export const isDetour = ({ path }: Pick<RouteLocationNormalized, 'path'>) =>
  path === OFFLINE_COPY && (isServiceDown() || detour.back !== undefined)

/** `layoutOf` tells which frame a page has: one with another frame can't rest behind the offline copy. */
export function followDetours(router: Router, layoutOf: (route: RouteLocationNormalized) => string) {
  router.afterEach((to, from, failure) => {
    if (failure || to.path === from.path) return
    if (to.path !== OFFLINE_COPY) {
      detour.back = undefined
      if (to.path !== detour.resting?.path) detour.resting = undefined
    } else if (isDetour(to) && from.matched.length && layoutOf(from) === layoutOf(to)) {
      detour.resting = { path: from.path, top: scrollY }
    }
  })
}

/** How far a page was scrolled down when people were led away from it. */
export const restingPlace = (to: RouteLocationNormalized, from: RouteLocationNormalized) =>
  from.path === OFFLINE_COPY && detour.resting?.path === to.path ? detour.resting.top : 0
