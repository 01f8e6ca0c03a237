import { defineAsyncComponent, type Component } from 'vue'
import type { RouteLocationNormalized } from 'vue-router'
import DefaultLayout from './layouts/DefaultLayout.vue'

const loaders = {
  administration: () => import('./backoffice/AdministrationLayout.vue'),
  application: () => import('./layouts/ApplicationLayout.vue'),
  presentation: () => import('./layouts/PresentationLayout.vue'),
  print: () => import('./layouts/PrintLayout.vue'),
}

export type LayoutName = keyof typeof loaders | 'default'

export const layouts: Record<LayoutName, Component> = {
  administration: defineAsyncComponent(loaders.administration),
  application: defineAsyncComponent(loaders.application),
  default: DefaultLayout,
  presentation: defineAsyncComponent(loaders.presentation),
  print: defineAsyncComponent(loaders.print),
}

export const layoutOf = ({ meta: { layout = 'default' } }: Pick<RouteLocationNormalized, 'meta'>): LayoutName =>
  typeof layout === 'function' ? layout() : layout

const loaded = new Set<LayoutName>()

/**
 * Fetches a layout's script before its first use. The layout is then drawn at once; as an async component it would come
 * a moment later.
 */
export async function preloadLayout(route: Pick<RouteLocationNormalized, 'meta'>) {
  const name = layoutOf(route)
  if (name === 'default' || loaded.has(name)) return // importing it once more takes the browser a while
  layouts[name] = (await loaders[name]()).default
  loaded.add(name)
}
