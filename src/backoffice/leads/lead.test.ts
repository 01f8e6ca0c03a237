/*
 * Checks the search for leads by name, phone number or e-mail, and which websites may be framed.
 */
import { expect, it } from 'vitest'
import type { MarketingEntry } from '@/store/admin/marketing_entries'
import { findLeads, framedAddress } from './lead'

const leads = [
  { name: 'Ring Club Žilina', phone_number: '+421 920 303 121', email: null },
  { name: 'Fitness centrum Poprad', phone_number: null, email: 'info@ring.example' },
  { name: 'Body Factory', phone_number: null, email: null },
] as MarketingEntry[]

// Slips in typing and missing accents are forgiven. "ring" finds the second lead only through its
// e-mail, so it comes after the name. A blank search keeps all leads in their order.
it.each([
  ['', [0, 1, 2]],
  ['  ', [0, 1, 2]],
  ['ring', [0, 1]], // a name that begins with it comes first
  ['bdoy fctory', [2]],
  ['zilina', [0]],
  ['920 303', [0]],
  ['squash', []],
])('finds by %j', (typed, places) => expect(findLeads(leads, typed)).toEqual(places.map((place) => leads[place])))

it.each([
  ['http://fit.example/a', 'https://fit.example/a'],
  ['fit.example', 'https://fit.example/'],
  ['javascript:alert(1)', undefined],
  [`${location.origin}/administration`, undefined],
  [null, undefined],
])('frames %j as %j', (web, address) => expect(framedAddress(web)).toBe(address))
