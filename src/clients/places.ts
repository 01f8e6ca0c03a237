import { h, type Component, type FunctionalComponent } from 'vue'

/**
 * What other areas show on a client's page: buttons in its header, cards on its dashboard. Each is there as soon as
 * its line is, as `TicketsCard: defineAsyncComponent(() => import('@/tickets/TicketsCard.vue')),`
 */
export const clientPlaces: Partial<
  Record<'ManualBeepButton' | 'ClientGlobalProductsButton' | 'ClientTicketRewards' | 'TicketsCard', Component>
> = {}

/** Shows what belongs in a place, and nothing until it is there. What else it is given goes to the component. */
export const ClientPlace: FunctionalComponent<{ name: keyof typeof clientPlaces }> = ({ name }, { attrs }) => {
  const component = clientPlaces[name]
  return component ? h(component, attrs) : null
}
ClientPlace.props = ['name']
ClientPlace.inheritAttrs = false
