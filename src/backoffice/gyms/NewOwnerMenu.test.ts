/*
 * Follows two requests for an owner's account that overlap. The service's answers are held back,
 * so the test can cancel the first dialog, confirm a second address and only then let the answers
 * arrive one by one. The `email` prop shows what each answer does to the field.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeService, type Reply } from '@/../tests/fakeService'
import type { AdminGym } from '@/store/admin/gyms'
import NewOwnerMenu from './NewOwnerMenu.vue'

it('makes an account for each confirmed address, even if the first dialog was closed early', async () => {
  const answers: (() => void)[] = []
  const sent = fakeService({
    'POST api/v2/admin/gyms/7/gym-owner/assign': () =>
      new Promise<Reply>((resolve) => answers.push(() => resolve({ data: {} }))),
  })
  // The test plays the parent: it writes each `update:email` back into the prop, as `v-model`
  // would.
  const menu = mount(NewOwnerMenu, {
    attachTo: document.body,
    props: {
      gym: { id: 7, name: 'Iron Vole' } as AdminGym,
      email: '',
      'onUpdate:email': (email: string) => menu.setProps({ email }),
    },
  })
  const page = new DOMWrapper(document.body)
  const press = async (name: string) => {
    // Takes the last button of that name, as an earlier dialog may still be in the document.
    await page
      .findAll('button')
      .findLast((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  const ask = async (email: string) => {
    await page.get('input[type=email]').setValue(email)
    await press('Create a new user account')
    expect(page.text()).toContain(`Iron Vole (${email})`)
    await press('Confirm')
  }
  await press('Nový majiteľský účet')
  await ask('one@vole.example')
  await press('Cancel')
  await ask('two@vole.example')
  expect(sent.map(({ body }) => body)).toEqual([{ email: 'one@vole.example' }, { email: 'two@vole.example' }])

  // The late answer for the first address mustn't empty the field, which holds the second one by
  // now.
  answers[0]!()
  await flushPromises()
  expect(menu.props('email')).toBe('two@vole.example')
  answers[1]!()
  await flushPromises()
  expect(menu.props('email')).toBe('')
})
