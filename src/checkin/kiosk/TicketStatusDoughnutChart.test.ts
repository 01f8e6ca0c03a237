import { shallowMount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import DoughnutChart from '@/shell/charts/DoughnutChart.vue'
import TicketStatusDoughnutChart from './TicketStatusDoughnutChart.vue'

it('rounds the sum of two credits to cents', () => {
  const data = { active: 35.88, inactive: 99.96 - 35.88 }
  const chart = shallowMount(TicketStatusDoughnutChart, { props: { data } }).getComponent(DoughnutChart)
  expect(chart.props('options')?.elements?.center?.text).toBe('35.88 / 99.96')
})
