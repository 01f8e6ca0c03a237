import { h, type Component, type FunctionalComponent } from 'vue'
import type { Events } from './platform/bus'
import { lazy } from './shell/lazy'
import { lazyDialog } from './shell/lazyDialog'

type Load = () => Promise<{ default: Component }>

/** The page, or "frame", and the part that stands on it: "dashboard:lockers". */
export type PlaceName = `${string}:${string}`

/**
 * What an area brings to the rest of the client. Each area says it in its own `area.ts`, so that nobody has to edit a
 * common list. The events that the area listens to are declared there, too.
 */
export interface Area {
  /** The scripts of the pages, by their paths in `routes.ts`. */
  pages?: Record<`/${string}`, Load>
  /**
   * Dialogs that other areas open, each with the events that open it. Buttons elsewhere ask `canOpen(event)`, and are
   * hidden if no area has the dialog. A component without an event shows nothing: it works in the background of every
   * screen.
   */
  dialogs?: [load: Load, ...events: (keyof Events)[]][]
  /** Menus in the rail, the narrow strip of icons beside the page. */
  quickMenus?: Record<string, Load>
  /** Parts of other areas' pages. They are shown where a page has an `<area-place>` of that name. */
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

const dialogEntries = areas.flatMap((area) => area.dialogs ?? [])
/** The frame mounts each of them once, after the first screen has been drawn. */
export const dialogs = dialogEntries.map(([load, ...events]) => lazyDialog(load, ...events))
/** The events that open a dialog. */
export const openings = new Set(dialogEntries.flatMap(([, ...events]) => events))
export const canOpen = (event: keyof Events) => openings.has(event)

/** Whether an area fills this place. If none does, a page shows no heading or tab for it either. */
export const hasPlace = (name: PlaceName) => name in places

/** Shows the part that an area has listed for this place, or nothing. Other attributes are handed on to that part. */
export const AreaPlace: FunctionalComponent<{ name: PlaceName; modelValue?: boolean }> = ({ name }, { attrs }) => {
  const component = places[name]
  return component ? h(component, attrs) : null
}
AreaPlace.props = ['name']
AreaPlace.inheritAttrs = false
