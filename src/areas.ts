import { h, type Component, type FunctionalComponent } from 'vue'
import type { Events } from './core/bus'
import { lazy } from './shell/lazy'
import { lazyDialog } from './shell/lazyDialog'

type Load = () => Promise<{ default: Component }>

/** A page's or the frame's name and what belongs there, as in "dashboard:lockers". */
export type PlaceName = `${string}:${string}`

/**
 * What an area brings to the rest of the client. Each has its own `area.ts`, so that areas grow side by side. The events
 * that the area listens to are declared there, too.
 */
export interface Area {
  /** By their paths in the route table. */
  pages?: Record<`/${string}`, Load>
  /**
   * Those that other areas open, each with its events: the buttons for it appear with it, wherever they stand. One
   * without an event works unseen behind every screen.
   */
  dialogs?: [load: Load, ...events: (keyof Events)[]][]
  /** What the quick menus of the navigation's rail hold. */
  quickMenus?: Record<string, Load>
  /** What stands on pages of other areas, where they have an `<area-place>` of that name. */
  places?: Record<PlaceName, Load>
}

const areas = Object.values(import.meta.glob<Area>('./*/area.ts', { eager: true, import: 'default' }))

type Parts = Partial<Record<string, Component>>
const collect = (all: Area['quickMenus'][], componentOf: (load: Load) => Component): Parts =>
  Object.fromEntries(
    all.flatMap((parts = {}) => Object.entries(parts).map(([name, load]) => [name, componentOf(load)])),
  )

export const pages: Record<string, Load> = Object.assign({}, ...areas.map((area) => area.pages))
export const quickMenus = collect(
  areas.map((area) => area.quickMenus),
  (load) => lazy(load, { isSmall: true, place: 'rail-place' }),
)
const places = collect(
  areas.map((area) => area.places),
  (load) => lazy(load, { place: 'awaited' }),
)

const brought = areas.flatMap((area) => area.dialogs ?? [])
/** The frame mounts each of them once, right behind the first screen. */
export const dialogs = brought.map(([load, ...events]) => lazyDialog(load, ...events))
/** The events at which one opens. */
export const openings = new Set(brought.flatMap(([, ...events]) => events))
export const canOpen = (event: keyof Events) => openings.has(event)

/** Whether an area has brought what belongs in a place: without it, headings and tabs of it stay away, too. */
export const hasPlace = (name: PlaceName) => name in places

/** Shows what belongs in a place, and nothing until an area brings it. What else it is given goes to the component. */
export const AreaPlace: FunctionalComponent<{ name: PlaceName; modelValue?: boolean }> = ({ name }, { attrs }) => {
  const component = places[name]
  return component ? h(component, attrs) : null
}
AreaPlace.props = ['name']
AreaPlace.inheritAttrs = false
