/*
 * Checks the trail for several addresses, each crumb written as `text > href`, or as its text
 * alone if it is disabled.
 */
import { expect, it } from 'vitest'
import { trailOf } from './breadcrumbs'

// `57` has no text of its own, so its crumb reads as the overview.
it.each([
  ['/', []],
  ['/gym/clients', ['Gym > /', 'Clients']],
  [
    '/gym/clients/57/membership-payments',
    ['Gym > /', 'Clients > /gym/clients/', 'Overview > /gym/clients/57/', 'Membership payments'],
  ],
  ['/gym/warehouse/products', ['Gym > /', 'Products']],
  ['/administration/gyms', ['Overview']],
])('shows above %s the trail %j', (path, trail) => {
  expect(trailOf(path).map(({ text, href, disabled }) => (disabled ? text : `${text} > ${href}`))).toEqual(trail)
})
