import { mount } from '@vue/test-utils'
import { createApp, h, resolveComponent } from 'vue'
import { expect, it, vi } from 'vitest'
import { registerComponents } from './components'

const app = createApp({})
registerComponents(app)
const { components } = app._context

it.each(['PartialsWarehouseUnitPrettifier', 'LazyPartialsWarehouseUnitPrettifier'])('shows %s', async (name) => {
  const page = { render: () => h(resolveComponent(name), { amount: 1500, unit: 'Gram' }) }
  const wrapper = mount(page, { global: { components } })
  await vi.waitFor(() => expect(wrapper.text()).toBe('(1.5\u00a0kg)'))
})
