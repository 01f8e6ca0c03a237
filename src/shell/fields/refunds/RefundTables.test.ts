import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import RefundTables from './RefundTables.vue'

it('says that a percentage has to be a whole number', async () => {
  const rules = {
    event: [],
    reservation: [],
    ticket: [{ type: 'ticket' as const, refund_percentage: 100, deadline_minutes: null }],
  }
  const tables = mount(RefundTables, { props: { kinds: ['ticket'], rules } })
  await tables.get('input').trigger('focus')
  await tables.get('input').setValue('33,5')
  await tables.get('input').trigger('blur')
  await flushPromises()
  expect(tables.text()).toContain('Only whole numbers')
})
