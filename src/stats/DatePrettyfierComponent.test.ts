import { DOMWrapper, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { useSession } from '@/core/session'
import type { User } from '@/store/users'
import DatePrettyfierComponent from './DatePrettyfierComponent.vue'

it('reads days typed in the gym’s date format, and opens by Enter without the list of ranges', async () => {
  const field = mount(DatePrettyfierComponent, {
    attachTo: document.body,
    props: { dateFrom: '2026-12-01', dateTo: '2026-12-23' },
  })
  const button = field.get('button[aria-label="Custom range"]')
  await button.trigger('keydown', { key: 'Enter' })
  expect(field.get('input[role=combobox]').attributes('aria-expanded')).toBe('false')
  await button.trigger('click')
  const [from, to] = new DOMWrapper(document.body).findAll('.own-range input')
  const type = async (field: typeof from, text: string) => {
    for (let length = 1; length <= text.length; length++) {
      ;(field!.element as HTMLInputElement).value = text.slice(0, length)
      await field!.trigger('input')
    }
    await field!.trigger('change')
  }
  await type(from, '05.11.2026')
  await type(to, '7.12.2026')
  expect([field.emitted('update:dateFrom'), field.emitted('update:dateTo')]).toEqual([
    [['2026-11-05']],
    [['2026-12-07']],
  ])
})

it.each([
  ['today', ['2026-12-23', '2026-12-23'], ['2026-12-24', '2026-12-24']],
  ['own days', ['2026-12-01', '2026-12-22'], undefined],
])(
  'moves a named range on at midnight, but not days that somebody has chosen: %s',
  async (_, [dateFrom, dateTo], later) => {
    vi.useFakeTimers({ now: new Date('2026-12-23T23:58:00') })
    const defaultSelected = later && ('today' as const)
    const field = mount(DatePrettyfierComponent, { props: { dateFrom, dateTo, defaultSelected } })
    const days = () => [field.emitted('update:dateFrom')?.at(-1), field.emitted('update:dateTo')?.at(-1)].flat()
    const former = days()
    await vi.advanceTimersByTimeAsync(3 * 60_000)
    expect(days()).toEqual(later ?? former)
  },
)

it('names the same days "This month" or "Last 30 days" on the 31st, and goes by that name after midnight', async () => {
  vi.useFakeTimers({ now: new Date('2026-12-31T23:58:00') })
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: {} } } as User)
  const days = { dateFrom: '2026-12-01', dateTo: '2026-12-31' }
  const ofMonth = mount(DatePrettyfierComponent, { props: { ...days, usual: 'this-month' } })
  const ofLastDays = mount(DatePrettyfierComponent, { props: days })
  const names = () => [ofMonth, ofLastDays].map((field) => field.get('.v-field__input').text())
  expect(names()).toEqual(['This month', 'Last 30 days'])
  await vi.advanceTimersByTimeAsync(3 * 60_000)
  expect([ofMonth.emitted('update:dateFrom'), ofMonth.emitted('update:dateTo')]).toEqual([
    [['2027-01-01']],
    [['2027-01-31']],
  ])
})

it('names the days that a link brings, and doesn’t replace them', async () => {
  vi.setSystemTime(new Date('2026-12-23T12:00:00'))
  useSession().setUser({ id: 1, account: { type: 'owner', connectable: {} } } as User)
  const field = mount(DatePrettyfierComponent, {
    props: { dateFrom: '2026-12-23', dateTo: '2026-12-23', defaultSelected: 'today' },
  })
  const chosen = async (dateFrom: string, dateTo: string) => {
    await field.setProps({ dateFrom, dateTo })
    await nextTick()
    return field.get('.v-field__input').text()
  }
  expect(await chosen('2026-12-01', '2026-12-31')).toBe('This month')
  expect(await chosen('2026-12-02', '2026-12-05')).toBe('Custom range')
  expect(field.emitted('update:dateFrom')).toBeUndefined()
})
