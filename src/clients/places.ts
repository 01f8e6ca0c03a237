import { defineAsyncComponent, h, type Component, type FunctionalComponent } from 'vue'

type PlaceName =
  // ---- The header; each gets the client ----
  | 'ManualBeepButton'
  | 'ClientGlobalProductsButton'
  | 'DeleteClientButton'
  // ---- The dashboard; each gets the client ----
  | 'ClientTicketRewards'
  | 'TicketsCard'
  | 'FavouriteLockersCard'
  // ---- At the end of a row of the basic information; each gets the client ----
  | 'ProfilePictureAction'
  | 'PinAction'
  | 'CardActions'
  | 'MultisportActions'
  | 'UpBalanseaActions'
  | 'PostingAction'
  | 'DoorAccessAction'
  | 'CompanyWithAddressDialog'
  // ---- Tabs ----
  | 'SellableConnectableDiscountCard'
  | 'ClientArrearPartial'
  | 'ClientNotesPartial'

/**
 * What else stands on a client's page. A tab, card or button is there as soon as its line is, as
 * `ClientNotesPartial: defineAsyncComponent(() => import('./ClientNotesPartial.vue')),`
 */
export const clientPlaces: Partial<Record<PlaceName, Component>> = {
  ClientArrearPartial: defineAsyncComponent(() => import('./ClientArrearPartial.vue')),
  ClientNotesPartial: defineAsyncComponent(() => import('./ClientNotesPartial.vue')),
  CompanyWithAddressDialog: defineAsyncComponent(() => import('./CompanyWithAddressDialog.vue')),
}

/** Shows what belongs in a place, and nothing until it is there. What else it is given goes to the component. */
export const ClientPlace: FunctionalComponent<{ name: PlaceName }> = ({ name }, { attrs }) => {
  const component = clientPlaces[name]
  return component ? h(component, attrs) : null
}
ClientPlace.props = ['name']
ClientPlace.inheritAttrs = false
