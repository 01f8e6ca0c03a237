import { h, type Component, type FunctionalComponent } from 'vue'
import { lazy } from './shell/lazy'
import { lazyDialog } from './shell/lazyDialog'

/** The dialogs that several areas open over the bus, by the areas' own names. */
type DialogName =
  | 'AccountSwitchDialog'
  | 'StaffAccountChangeDialog'
  | 'ClientDialog'
  | 'ManualBeepDialog'
  | 'GlobalProductsDialog'
  | 'TicketSelectDialog'
  | 'SaunaSolariumSelectDialog'
  | 'MessageDialog'
  | 'ShowBeepDialog'
  | 'ReceiptPrintDialog'
  | 'OrderCardsDialog'
  | 'LockerChangeMenu'
  | 'DotypayPaymentStatus'
  | 'DotyposDotypayPaymentFinishedPrintApproval'
  | 'WordlinePaymentStatus'
  | 'WordlinePrintDialog'
  | 'EntrySpecialCardBottomSelect'
  | 'SerialApiWrapper'
  | 'UpBalanseaBackgroundWrapper'
  | 'DeskScanner'
  | 'NfcCardScanner'
  | 'PresentationCheckInWrapper'

/** What the quick menus of the navigation's rail hold. */
type QuickMenuName = 'inGym' | 'lockers' | 'notes' | 'visitor' | 'multisport' | 'upBalansea' | 'doors'

/** Where one area shows something of another: on a client's page, on the dashboard, in the registration. */
export type PlaceName =
  | 'client:check-in'
  | 'client:sale'
  | 'client:rewards'
  | 'client:tickets'
  | 'gym:location'
  | 'dashboard:getting-started'
  | 'dashboard:offline-changes'
  | 'dashboard:lockers'
  | 'dashboard:open-receipts'
  | 'dashboard:history'
  | 'dashboard:entries'
  | 'dashboard:access-logs'
  | 'footer:card-terminal'

type Load = () => Promise<{ default: Component }>

/**
 * What an area brings to the rest of the client. Each has its own `area.ts`, so that areas grow side by side. With a
 * dialog appear the buttons that open it, wherever they stand.
 */
export interface Area {
  /** By their paths in the route table. */
  pages?: Record<`/${string}`, Load>
  dialogs?: Partial<Record<DialogName, Load>>
  quickMenus?: Partial<Record<QuickMenuName, Load>>
  places?: Partial<Record<PlaceName, Load>>
}

const areas = Object.values(import.meta.glob<Area>('./*/area.ts', { eager: true, import: 'default' }))

const collect = <Name extends string>(
  all: (Partial<Record<Name, Load>> | undefined)[],
  componentOf: (load: Load) => Component,
) =>
  Object.fromEntries(
    all
      .flatMap((part) => Object.entries<Load>((part ?? {}) as Record<Name, Load>))
      .map(([name, load]) => [name, componentOf(load)]),
  ) as Partial<Record<Name, Component>>

export const pages: Record<string, Load> = Object.assign({}, ...areas.map((area) => area.pages))
/** The frame mounts each of them once, right behind the first screen. */
export const dialogs = collect(
  areas.map((area) => area.dialogs),
  lazyDialog,
)
export const quickMenus = collect(
  areas.map((area) => area.quickMenus),
  (load) => lazy(load, { isSmall: true, place: 'rail-place' }),
)
const places = collect(
  areas.map((area) => area.places),
  (load) => lazy(load),
)

export const canOpen = (name: DialogName) => name in dialogs
/** Whether an area has brought what belongs in a place: without it, headings and tabs of it stay away, too. */
export const hasPlace = (name: PlaceName) => name in places

/** Shows what belongs in a place, and nothing until an area brings it. What else it is given goes to the component. */
export const AreaPlace: FunctionalComponent<{ name: PlaceName; modelValue?: boolean }> = ({ name }, { attrs }) => {
  const component = places[name]
  return component ? h(component, attrs) : null
}
AreaPlace.props = ['name']
AreaPlace.inheritAttrs = false
