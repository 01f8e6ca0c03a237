import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ChoiceField from './ChoiceField.vue'

const choices = Array.from({ length: 3000 }, (_, id) => ({ id, name: `Čaj ${id}` }))

it('finds several of thousands by a part of their names, and keeps what is not on offer any more', async () => {
  const field = mount(ChoiceField, {
    props: {
      choices,
      modelValue: ['2', 9999], // some records hold ids as texts
      multiple: true,
      'onUpdate:modelValue': (ids: number[]) => field.setProps({ modelValue: ids }),
    } as never,
    attachTo: document.body,
  })
  const input = field.get('input[type=text]')
  await input.trigger('focus')
  for (const text of ['caj 2999', 'CAJ 150']) {
    await input.setValue(text)
    await flushPromises()
    await input.trigger('keydown', { key: 'Enter' })
    await flushPromises()
  }
  expect(field.props('modelValue')).toEqual([2, 9999, 2999, 150])
})

it('names only the first six chosen entries, counts the others, and lets people remove those in the list', async () => {
  const everybody = choices.slice(0, 800).map(({ id }) => id)
  const field = mount(ChoiceField, {
    props: {
      choices,
      modelValue: everybody,
      multiple: true,
      'onUpdate:modelValue': (ids: number[]) => field.setProps({ modelValue: ids }),
    } as never,
    attachTo: document.body,
  })
  const chips = () => field.findAll('.v-chip').map((chip) => chip.text())
  expect(chips()).toEqual(everybody.slice(0, 6).map((id) => `Čaj ${id}`))
  expect(field.text()).toContain('+794')

  const input = field.get('input[type=text]')
  await input.trigger('focus')
  await input.setValue('caj 555')
  await flushPromises()
  document.querySelector<HTMLElement>('[role=option]')!.click()
  await flushPromises()
  await field.get('.v-chip__close').trigger('click')
  expect(field.props('modelValue')).toEqual(everybody.filter((id) => ![0, 555].includes(id)))
  expect(chips().at(-1), 'the next one moves up').toBe('Čaj 6')
})

it('keeps the chosen entry until another name is typed over it', async () => {
  const field = mount(ChoiceField, {
    props: {
      choices,
      modelValue: null,
      'onUpdate:modelValue': (id: number | null | number[] | undefined) => field.setProps({ modelValue: id }),
    },
    attachTo: document.body,
  })
  const input = field.get<HTMLInputElement>('input[type=text]')
  for (const id of [2999, 150]) {
    await input.trigger('focus')
    await input.setValue(`caj ${id}`)
    await flushPromises()
    expect(field.props('modelValue')).toBe(null)
    await input.trigger('keydown', { key: 'Enter' })
    await flushPromises()
    expect([field.props('modelValue'), input.element.value]).toEqual([id, `Čaj ${id}`])
  }
})
