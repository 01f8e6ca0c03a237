import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { useSession } from '@/core/session'
import type { User } from '@/store/users'
import { fakeService } from '../../../tests/fakeService'
import AttendanceMenu from './AttendanceMenu.vue'
import EmployeesWrapper from './EmployeesWrapper.vue'

it('keeps the check-out of an employee who leaves while the owner corrects that shift', async () => {
  useSession().setUser({ id: 1, account: { id: 1, type: 'owner' } } as User)
  const SAVE = 'PUT api/v2/manager/employees/3/beeps/8'
  const shift = { id: 8, in_at: '2026-12-21 08:00:05', out_at: null as string | null, note: null }
  const sent = fakeService({
    'GET api/v2/manager/employees/2026-12': () => ({
      data: { employees: [{ id: 3, name: 'Eva', pips: [{ ...shift }] }] },
    }),
    [SAVE]: {},
  })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/:any*', component: {} }] })
  const list = mount(EmployeesWrapper, {
    props: { date: '2026-12' },
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await flushPromises()
  list.getComponent(AttendanceMenu).vm.$emit('edit', shift)
  await flushPromises()

  shift.out_at = '2026-12-21 16:00:00'
  const note = document.querySelector<HTMLTextAreaElement>('.v-dialog [name=note]')!
  note.value = 'Late'
  note.dispatchEvent(new Event('input'))
  await flushPromises()
  document.querySelector<HTMLElement>('.v-dialog [type=submit]')!.click()
  await flushPromises()
  expect(sent.find(({ call }) => call === SAVE)?.body).toEqual({
    in_at: shift.in_at,
    out_at: '2026-12-21 16:00:00',
    note: 'Late',
  })
})
