import { defineAsyncComponent, type Component } from 'vue'

/**
 * Dialogs that several areas open over the bus. The frame mounts each once, right behind the first screen.
 * An area adds its own lines: `defineAsyncComponent(() => import('./clients/ClientDialog.vue'))`.
 */
export const dialogs: Component[] = []

export type QuickMenuName = 'inGym' | 'lockers' | 'notes' | 'visitor' | 'multisport' | 'upBalansea' | 'doors'

/** What the quick menus of the navigation's rail hold. An entry is there as soon as its content is. */
export const quickMenus: Partial<Record<QuickMenuName, Component>> = {}

void defineAsyncComponent
