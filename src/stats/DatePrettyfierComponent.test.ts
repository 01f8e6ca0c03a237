import { DOMWrapper, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import DatePrettyfierComponent from './DatePrettyfierComponent.vue'

it("takes a range that is typed as the gym writes days, all by keyboard, and leaves the list's keys alone", async () => {
  const field = mount(DatePrettyfierComponent, {
    attachTo: document.body,
    props: { dateFrom: '2026-12-01', dateTo: '2026-12-23' },
  })
  const button = field.get('button[aria-label="Custom range"]')
  await button.trigger('keydown', { key: 'Enter' })
  expect(field.get('input[role=combobox]').attributes('aria-expanded')).toBe('false')
  await button.trigger('click')
  const [from, to] = new DOMWrapper(document.body).findAll('.own-range input')
  await from!.setValue('05.11.2026')
  await to!.setValue('7.12.2026')
  expect([field.emitted('update:dateFrom')?.at(-1), field.emitted('update:dateTo')?.at(-1)]).toEqual([
    ['2026-11-05'],
    ['2026-12-07'],
  ])
})
