import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useSession } from '@/core/session'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import ChargedTicketsCard from './ChargedTicketsCard.vue'

it('no longer shows a deleted reward, even if the rewards can not be loaded afterwards', async () => {
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: {} } } as User)
  const settings = { id: 4, minimum_charges_per_year: 12, templates: '[]', description: 'A towel' }
  let answers = 0
  fakeService({
    'GET api/v2/owner/rewards': () =>
      answers++ ? { status: 500 } : { data: { rewards: [], tickets_rewards_settings: settings } },
    'GET api/v2/manager/tickets?with_hidden=1': { data: { tickets: [] } },
    'DELETE api/v2/owner/rewards/charged-tickets': {},
  })
  const card = mount(ChargedTicketsCard)
  await flushPromises()
  const description = () => card.get<HTMLTextAreaElement>('textarea[name=description]').element.value
  const deletion = () => card.findAll('button').find((button) => button.text() === 'Delete')
  expect(description()).toBe('A towel')
  await deletion()!.trigger('click')
  await flushPromises()
  expect([description(), deletion()]).toEqual(['', undefined])
})

it('names the memberships that count, also those that are hidden now, and offers no other hidden one', async () => {
  const settings = { id: 4, minimum_charges_per_year: 12, templates: '[1,2,9]', description: 'A towel' }
  const tickets = ['Month', 'Summer', 'Winter'].map((name, index) => ({ id: index + 1, name, is_hidden: index > 0 }))
  fakeService({
    'GET api/v2/owner/rewards': { data: { tickets_rewards_settings: settings } },
    'GET api/v2/manager/tickets?with_hidden=1': { data: { tickets } },
  })
  const card = mount(ChargedTicketsCard)
  await flushPromises()
  expect(card.findAll('.v-chip').map((chip) => chip.text())).toEqual(['Month', 'Summer', '-'])
  const offered: { name: string }[] = card.getComponent({ name: 'VSelect' }).props('items')
  expect(offered.map(({ name }) => name)).toEqual(['Month', 'Summer', '-'])
})
