/*
 * Checks when presses are ignored after rows, a card or things on a page have changed place.
 * Timers are fake and animation frames are kept in a list, so a test decides when the browser
 * draws. The last test supplies the boxes itself, and takes what gets an animation as ignored.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { h, nextTick, ref, useTemplateRef } from 'vue'
import { useHasChanged, useHasMoved, useTakesPlaces } from './useHasMoved'

const frames: FrameRequestCallback[] = []

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('requestAnimationFrame', (frame: FrameRequestCallback) => frames.push(frame))
})

// In the second case Cyril goes in before Boris, so only Anna, above him, is steady. When Boris
// leaves, Anna is the only neighbour to measure from, and isn't steady either.
it.each([
  ['somebody comes in', ['Cyril', 'Anna', 'Boris'], true, []],
  ['somebody comes in between', ['Anna', 'Cyril', 'Boris'], true, ['Anna']],
  ['somebody comes once more', ['Boris', 'Anna'], true, []],
  ['somebody leaves', ['Anna'], true, []],
  ['rows are added at the end', ['Anna', 'Boris', 'Cyril', 'Dana'], false, []],
])('ignores presses for a moment on rows that have moved: %s', async (_, next, moves, steady) => {
  const names = ref(['Anna', 'Boris'])
  const list = {
    setup() {
      const hasMoved = useHasMoved(useTemplateRef<HTMLElement>('desk'))
      return () =>
        h('div', { ref: 'desk', class: { moved: hasMoved.value } }, [
          h(
            'ol',
            names.value.map((name) => h('li', { key: name }, name)),
          ),
        ])
    },
  }
  const desk = mount(list, { attachTo: document.body })
  const isMoved = () => desk.classes('moved')
  await nextTick()
  const rows = desk.get('ol').element
  // The copy is added and removed in one go, so the observer sees the removal of a row that never
  // stood there; it must not count as a move.
  rows.removeChild(rows.appendChild(rows.lastChild!.cloneNode())) // as a transition does
  await vi.advanceTimersByTimeAsync(1)
  expect(isMoved()).toBe(false)

  names.value = next
  await nextTick()
  // The reaction time starts only with a frame, so 500 ms without one don't use up its 350.
  await vi.advanceTimersByTimeAsync(500) // a busy browser hasn't shown it yet
  expect(isMoved()).toBe(moves)
  expect(desk.findAll('[data-steady]').map((row) => row.text())).toEqual(steady)
  for (const frame of frames.splice(0)) frame(0)
  await vi.advanceTimersByTimeAsync(400)
  expect(isMoved()).toBe(false)
})

it('lets the first card be pressed at once, and the next one only after a moment', async () => {
  const card = ref<number>()
  const sheet = mount({
    setup() {
      const hasChanged = useHasChanged(() => card.value)
      return () => h('div', { class: { changed: hasChanged.value } })
    },
  })
  const changed = []
  // The gap between the cards doesn't make the 2 a first card: the last one, 1, is still
  // remembered.
  for (const next of [1, undefined, 2]) {
    card.value = next
    await nextTick()
    await nextTick()
    changed.push(sheet.classes('changed'))
  }
  expect(changed).toEqual([false, false, true])
})

it.each<[string, before: Record<string, number>, after: Record<string, number>, ignored: string[]]>([
  ['somebody else stands there', { Anna: 0, Boris: 60 }, { Cyril: 0, Boris: 60 }, ['Cyril']],
  ['the others move up', { Anna: 0, Boris: 60, Cyril: 120 }, { Anna: 0, Cyril: 60 }, ['Cyril']],
  ['somebody is added at the end', { Anna: 0 }, { Anna: 0, Boris: 60 }, []],
  ['a row stays where it is, scrolled half behind the head', { Head: 0, Anna: 30 }, { Head: 0, Anna: 30 }, []],
])('ignores presses only on what covers the place of another: %s', async (_, before, after, ignored) => {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    // Each box is 60 high, so rows at 0 and 60 touch but don't overlap. Cyril moving from 120 to
    // 60 lands right on the place of Boris.
    return new DOMRect(0, Number(this.getAttribute('top')), 100, 60)
  })
  const animated: unknown[] = []
  vi.spyOn(Element.prototype, 'animate').mockImplementation(function (this: Element) {
    return animated.push(this.textContent) as never
  })
  const things = ref(before)
  const list = {
    setup() {
      useTakesPlaces('.thing', () => things.value)
      return () => Object.entries(things.value).map(([name, top]) => h('p', { key: name, class: 'thing', top }, name))
    },
  }
  mount(list, { attachTo: document.body })
  things.value = after
  await nextTick()
  await nextTick()
  expect(animated).toEqual(ignored)
})
