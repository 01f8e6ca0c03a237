import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, nextTick, ref, shallowRef } from 'vue'
import { ownChanges } from '@/platform/http'
import { renewEdited, useEdited } from './edited'
import { provideIsShown } from './openTab'

/** Calls a composable as the lists in the tabs of a page do. */
function inTab<Result>(compose: () => Result, isOpen = ref(true)) {
  let result: Result
  const list = { setup: () => void (result = compose()), render: () => null }
  mount({ setup: () => provideIsShown(() => isOpen.value), render: () => h(list) })
  return result!
}

it('edits a record as it was last seen, also once the list no longer shows it', () => {
  const water = { id: 1, price: 1.2 }
  const rows = shallowRef([water, { id: 2, price: 3 }])
  const edited = inTab(() => useEdited(() => rows.value))
  edited.edit(water)
  const prices = [[{ id: 1, price: 1.5 }], []].map((shown) => {
    rows.value = shown
    return edited.item?.price
  })
  expect(prices).toEqual([1.5, 1.5])
  edited.edit()
  expect(edited.item).toBeUndefined()
})

it('edits what it was given last, also when no list has it, such as a new date of the same class', () => {
  const edited = inTab(() => useEdited<{ id: number; start: string }>(() => undefined))
  const starts = ['14:00', '09:00'].map((start) => {
    edited.edit({ id: 1, start })
    return edited.item?.start
  })
  expect(starts).toEqual(['14:00', '09:00'])
})

it('saves nothing from an old copy: it finds the record where it is now, or refuses', async () => {
  const water = { id: 1, price: 1.2 }
  const rows = shallowRef([water])
  const others = [{ id: 1, price: 1.5 }]
  const source = { load: () => {}, renew: async () => void (rows.value = []) }
  const edited = inTab(() =>
    useEdited(
      () => rows.value,
      source,
      async () => others,
    ),
  )
  edited.edit(water)
  await nextTick()
  await renewEdited()
  expect(edited.item).toEqual({ id: 1, price: 1.5 })
  others.pop()
  await expect(renewEdited()).rejects.toThrow('in the meantime')
  expect(edited.item).toEqual({ id: 1, price: 1.5 })
})

it('opens a record that was just saved once the list shows it so, unless somebody does something else by then', async () => {
  const rows = shallowRef([
    { id: 1, price: 1.2 },
    { id: 2, price: 3 },
  ])
  let answer = () => {}
  const renew = () => new Promise<void>((resolve) => (answer = resolve))
  const isTabOpen = ref(true)
  const edited = inTab(() => useEdited(() => rows.value, { load: () => {}, renew }), isTabOpen)
  const [water, bread] = rows.value
  function save() {
    ownChanges.set('products/1', Date.now())
    edited.isOpen = false
  }
  edited.edit(water)
  save()
  ownChanges.clear()
  edited.edit(bread)
  edited.isOpen = false
  const opening = edited.edit(water)
  expect(edited.isOpen).toBe(false)
  rows.value = [{ id: 1, price: 1.5 }, bread!]
  answer()
  await opening
  expect([edited.isOpen, edited.item?.price]).toEqual([true, 1.5])

  // The last one leaves its own dialog open.
  for (const [doElse, opened] of [
    [() => (document.body.innerHTML = '<div class="v-dialog v-overlay--active" />'), undefined],
    [() => (isTabOpen.value = false), undefined],
    [() => edited.edit(bread), bread],
  ] as const) {
    save()
    const late = edited.edit(rows.value[0])
    doElse()
    answer()
    await late
    expect(edited.isOpen ? edited.item : undefined).toBe(opened)
    document.body.innerHTML = ''
    isTabOpen.value = true
  }
})
