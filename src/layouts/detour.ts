import { reactive } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { isServiceDown } from '@/core/outage'
import { layoutOf } from '.'

export const OFFLINE_COPY = '/offline-backup'

/** The way to the offline copy and back. */
export const detour = reactive<{
  /** The page that is left for it in an outage: it rests there with all that was typed, until another one opens. */
  resting?: { path: string; top: number }
  /** The address that the end of the outage leads back to, for whoever didn't go by themselves. */
  back?: string
}>({})

const ignore = () => {} // the router tells what became of it

export function leadToOfflineCopy({ currentRoute, push, replace }: Router, back = currentRoute.value.fullPath) {
  if (currentRoute.value.path === OFFLINE_COPY) return
  detour.back = back
  const open = currentRoute.value.matched.length ? push : replace
  return open(OFFLINE_COPY).catch(ignore)
}

export function leadBack({ currentRoute, replace }: Router) {
  if (detour.back && currentRoute.value.path === OFFLINE_COPY) replace(detour.back).catch(ignore)
}

/** Whoever is led to the copy didn't choose to leave the page, also when the service is back before they are there. */
export const isDetour = ({ path }: Pick<RouteLocationNormalized, 'path'>) =>
  path === OFFLINE_COPY && (isServiceDown() || detour.back !== undefined)

export function followDetours(router: Router) {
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

/** How far down somebody stood who comes back to a page that has rested. */
export const restingPlace = (to: RouteLocationNormalized, from: RouteLocationNormalized) =>
  from.path === OFFLINE_COPY && detour.resting?.path === to.path ? detour.resting.top : 0
