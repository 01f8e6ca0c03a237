import { defineAsyncComponent, h, type Component, type FunctionalComponent } from 'vue'
import CardActions from './CardActions.vue'
import DeleteClientButton from './DeleteClientButton.vue'
import DoorAccessAction from './DoorAccessAction.vue'
import FavouriteLockersCard from './FavouriteLockersCard.vue'
import MultisportActions from './MultisportActions.vue'
import PinAction from './PinAction.vue'
import PostingAction from './PostingAction.vue'
import ProfilePictureAction from './ProfilePictureAction.vue'
import UpBalanseaActions from './UpBalanseaActions.vue'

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
  DeleteClientButton,
  FavouriteLockersCard,
  ProfilePictureAction,
  PinAction,
  CardActions,
  MultisportActions,
  UpBalanseaActions,
  PostingAction,
  DoorAccessAction,
  ClientArrearPartial: defineAsyncComponent(() => import('./ClientArrearPartial.vue')),
  ClientNotesPartial: defineAsyncComponent(() => import('./ClientNotesPartial.vue')),
  CompanyWithAddressDialog: defineAsyncComponent(() => import('./CompanyWithAddressDialog.vue')),
  SellableConnectableDiscountCard: defineAsyncComponent(() => import('./SellableConnectableDiscountCard.vue')),
}

/** Shows what belongs in a place, and nothing until it is there. What else it is given goes to the component. */
export const ClientPlace: FunctionalComponent<{ name: PlaceName }> = ({ name }, { attrs }) => {
  const component = clientPlaces[name]
  return component ? h(component, attrs) : null
}
ClientPlace.props = ['name']
ClientPlace.inheritAttrs = false
