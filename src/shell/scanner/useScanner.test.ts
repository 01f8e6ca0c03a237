/*
 * Plays key presses into a mounted form and checks who gets each code, and what the form hears of
 * it. The keys go through the real listeners on `window`, whose module state lasts from one test
 * to the next. `open` mounts a form and focuses its field, `type` turns a text into keys, and
 * `press` lets the fake clock run before it sends each one, so that timers and time stamps agree.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import { isCharacter } from './scanner'
import { useScanner } from './useScanner'

/**
 * Only grows, also between tests: the scanner keeps the time of its last code, and with a clock
 * set back the difference would be negative, so that the next Enter could pass for the second end
 * of that code.
 */
let time = 0
beforeEach(() => {
  vi.useFakeTimers()
  time += 10_000
})

/** Presses a key so many milliseconds after the one before, as a browser tells of it and carries it out. */
async function press(key: string, gap: number) {
  await vi.advanceTimersByTimeAsync(gap)
  time += gap
  const target = document.activeElement as HTMLInputElement
  const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
  target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: time }))
  if (event.defaultPrevented || key.length > 1 || target.tagName !== 'INPUT') return event.defaultPrevented
  target.value += key
  target.dispatchEvent(new Event('input', { bubbles: true }))
}
/** `gaps` are repeated until the text ends. */
async function type(text: string, gaps: number[], ends = ['Enter']) {
  // Each capital has a Shift before it, which takes a gap of its own. With gaps of 8 ms, the B of
  // AB-0042 comes 16 ms after the A.
  const keys = [...[...text].flatMap((key) => (/[A-Z]/.test(key) ? ['Shift', key] : [key])), ...ends]
  const results: (boolean | undefined)[] = []
  for (const [index, key] of keys.entries()) results.push(await press(key, gaps[index % gaps.length]!))
  return results.slice(-ends.length)
}

/** A form whose field has the focus. It remembers each text that it heard of. */
function open(take = vi.fn(), isOn = () => true) {
  const text = ref('Eva')
  const texts: string[] = []
  const keys: string[] = []
  const Form = defineComponent(() => {
    useScanner(take, isOn)
    // The field is drawn from `text`, so whatever the form hasn't heard of is lost at the next
    // drawing.
    const hear = ({ target }: Event) => texts.push((text.value = (target as HTMLInputElement).value))
    return () =>
      h('form', [
        h('input', { value: text.value, onInput: hear }),
        h('button', { onKeydown: ({ key }: KeyboardEvent) => keys.push(key) }),
      ])
  })
  const form = mount(Form, { attachTo: document.body })
  const field = form.get('input').element
  field.focus()
  return { form, field, take, texts, keys }
}

it.each<[who: string, text: string, gaps: number[], ends?: string[]]>([
  ['a scanner', '0042', [8]],
  ['a slow scanner', '004201', [35]],
  ['a scanner that pauses after the first character', '004201', [8, 90, 8, 8, 8, 8, 8]],
  ['a scanner that pauses in the middle', '004201', [8, 8, 8, 90, 8, 8, 8]],
  ['a scanner that pauses before Enter', '004201', [8, 8, 8, 8, 8, 8, 90]],
  ['a scanner that pauses now and then', '10042001', [8, 8, 90, 8, 8, 90, 8, 8, 8]],
  ['a scanner that pauses for long', '10042001', [8, 8, 8, 8, 8, 8, 700, 8, 8]],
  ['a scanner that holds Shift', 'AB-0042', [8]],
  ['a scanner that ends with Tab', '004201', [8], ['Tab']],
  ['a scanner that ends with both', '004201', [8], ['Enter', 'Tab']],
])('takes a code from %s, and the form is as before', async (_, text, gaps, ends) => {
  const { field, take, texts } = open()
  const stopped = await type(text, gaps, ends)
  expect(take.mock.calls).toEqual([[text]])
  // A pause may let the form hear of part of the code. Then the undo has to tell it the former
  // text as well, so the last one heard must be Eva again.
  expect([field.value, texts.at(-1) ?? 'Eva']).toEqual(['Eva', 'Eva'])
  if (Math.max(...gaps) < 40) expect(texts).toEqual([])
  expect(stopped).not.toContain(false)
})

it.each([
  ['a fast hand', '0920123456', [55]],
  ['a hand whose keystrokes overlap', '0920123456', [60, 20]],
  ['four fingers in a row', '1234', [20, 20, 20, 20, 160]],
  ['a slow hand', '004201', [300]],
  ['a program that writes a text', 'Hlavna 12345', [2]],
  ['a program that writes an address', 'eva1@mail.example', [2]],
  ['a program that writes a name', 'Novak', [2]],
])('leaves alone what %s types', async (_, text, gaps) => {
  const { field, take, texts } = open()
  const stopped = await type(text, gaps)
  expect(take).not.toHaveBeenCalled()
  expect([field.value, texts.at(-1), stopped]).toEqual([`Eva${text}`, `Eva${text}`, [false]])
})

it('tells a code from what a hand typed right before it', async () => {
  const { field, take, texts } = open()
  await type(' 2024', [70], [])
  // When a new text begins, the scanner first hands over the old one. So the traces of the code
  // remember Eva 2024, and the undo goes back to that and not to Eva.
  await type('004201', [50, 5, 5, 5, 5, 5, 5])
  expect(take.mock.calls).toEqual([['004201']])
  expect([field.value, texts.at(-1)]).toEqual(['Eva 2024', 'Eva 2024'])
})

it('gives half a code to no component', async () => {
  // The first half is typed while no component waits, so the run has no taker. The form opens
  // before the rest, which is held and undone there and its Enter stopped, but the code goes to
  // nobody.
  await type('0042', [8], [])
  const { take, field } = open()
  const stopped = await type('0142', [8])
  expect([take.mock.calls, field.value, stopped]).toEqual([[], 'Eva', [true]])
})

it('gives a code to the newest component that waits for one', async () => {
  const [first, second, third] = [open(), open(), open(vi.fn(), () => false)]
  await type('0042', [8])
  second.form.unmount()
  await type('0043', [8])
  expect([first, second, third].map(({ take }) => take.mock.calls)).toEqual([[['0043']], [['0042']], []])
})

it('gives a code to the open dialog, also when the page under it is newer', async () => {
  const dialog = document.createElement('div')
  dialog.className = 'v-overlay v-overlay--active v-dialog'
  document.body.append(dialog)
  const take = vi.fn()
  mount(
    defineComponent(() => (useScanner(take), () => h('i'))),
    { attachTo: dialog },
  )
  const page = open()
  await type('0042', [8])
  dialog.className = 'v-overlay v-dialog'
  await type('0043', [8])
  expect([take, page.take].map(({ mock }) => mock.calls)).toEqual([[['0042']], [['0043']]])
})

it('leaves to the desk what nobody else wants', async () => {
  const desk = vi.fn()
  mount(defineComponent(() => (useScanner(desk, undefined, { isLast: true }), () => h('i'))))
  // Not a ref, so `useScanner` can't notice the change and keeps the taker in the list. The
  // scanner must ask `isOn` again when a code comes.
  let isWanted = true
  const { take, field } = open(vi.fn(), () => isWanted)
  await type('0042', [8])
  isWanted = false
  await type('0043', [8])
  expect([take.mock.calls, desk.mock.calls, field.value]).toEqual([[['0042']], [['0043']], 'Eva'])
})

it('takes no code in a menu that has been closed', async () => {
  const menu = document.createElement('div')
  document.body.append(menu)
  const take = vi.fn()
  mount(
    defineComponent(() => (useScanner(take), () => h('i'))),
    { attachTo: menu },
  )
  menu.className = 'v-overlay v-overlay--active'
  await type('0042', [8])
  menu.className = 'v-overlay'
  await type('0043', [8])
  expect(take.mock.calls).toEqual([['0042']])
})

it('keeps a key from a list until it is clear that a person pressed it', async () => {
  const { form, take, keys } = open()
  form.get('button').element.focus()
  await type('1042', [8])
  expect([take.mock.calls, keys]).toEqual([[['1042']], []])
  // A lone key is held until the scanner's patience ends; then the button gets a copy of it.
  await press('1', 500)
  expect(keys).toEqual([])
  await vi.runAllTimersAsync()
  expect(keys).toEqual(['1'])
  await type('23', [100])
  expect(keys).toEqual(['1', '2', '3', 'Enter'])
})

it('leaves a code in the search that has the focus, in place of its former text, and sends no form', async () => {
  const desk = vi.fn()
  mount(defineComponent(() => (useScanner(desk, undefined, { isLast: true }), () => h('i'))))
  const { field, texts } = open(vi.fn(), () => false)
  field.setAttribute('enterkeyhint', 'search')
  // The field takes the keys as usual and reads Eva1042. On Enter the code alone is put there, and
  // an input event tells the form.
  expect(await type('1042', [8])).toEqual([true])
  expect([field.value, texts.at(-1), desk.mock.calls]).toEqual(['1042', '1042', []])
})

it('loses nothing when a field is drawn anew while somebody types, or is left', async () => {
  const { form, field, texts } = open()
  await press('1', 500)
  // This draws the field from `text`, which is still Eva. The next key must put Eva1 back before
  // it adds its 2.
  form.vm.$forceUpdate()
  await press('2', 30)
  expect(texts).toEqual([])
  form.get('button').element.focus()
  expect([field.value, texts]).toEqual(['Eva12', ['Eva12']])
})

it('takes no character from the nameless key of a browser that fills in a field', () =>
  expect(isCharacter(new Event('keydown'))).toBe(false))
