import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import AccountChooser from './AccountChooser.vue'

const anna = { id: 1, name: 'Anna' }
const boris = { id: 2, name: 'Boris' }

it('keeps the chosen account as long as it is in the list', async () => {
  const chooser = mount(AccountChooser<typeof anna>, {
    props: { accounts: [anna, boris], nameOf: ({ name }) => name, busy: false, modelValue: true },
  })
  const chosen = () => document.querySelector<HTMLInputElement>('input:checked')?.value
  const button = () => [...document.querySelectorAll('button')].at(-1)!
  expect(chosen()).toBe('1')

  document.querySelectorAll('input')[1]!.click()
  await chooser.setProps({ accounts: [{ ...anna }, { ...boris }] })
  expect(chosen()).toBe('2')

  await chooser.setProps({ accounts: [anna] })
  expect([chosen(), button().disabled]).toEqual(['1', false])
  await chooser.setProps({ accounts: [] })
  expect(button().disabled).toBe(true)
})
