import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import TicketsChargeSelect from './TicketsChargeSelect.vue'

it('asks for another membership when the former one is no longer offered', async () => {
  const tickets = [{ id: 2, name: 'Month', type: 'period' as const }]
  const select = mount(TicketsChargeSelect, { props: { ticket: 999, tickets } })
  expect(select.text()).not.toContain('999')
  expect(select.find('[aria-label="Activate on"]').exists()).toBe(false)
  await select.setProps({ ticket: 2 })
  expect(select.text()).toContain('Month')
  expect(select.find('[aria-label="Activate on"]').exists()).toBe(true)
})
