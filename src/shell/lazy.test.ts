/*
 * Mounts components made by `lazy` and `lazyDialog` around scripts whose fetch fails until a test
 * lets it through. The tests check what is shown meanwhile, whether a press or a timer tries
 * again, and when the client is reloaded. `script` gives the loader together with its network
 * switch, and `heard` gives a spy for the messages about failures. `flushPromises` lets a load and
 * the drawing after it finish before anything is expected.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, ref, type Component } from 'vue'
import { bus, useBus } from '@/platform/bus'
import { currentAlert } from '@/core/alerts'
import { useUnsaved } from '@/core/unsaved'
import { lazy } from './lazy'
import { lazyDialog } from './lazyDialog'

type Context = { attrs: Record<string, unknown> }

/** A script that comes only when the network lets it through. */
function script(content: Component, name = 'x') {
  vi.stubGlobal('fetch', async () => new Response('', { status: 503 })) // the server's version
  const network = { isUp: false }
  // The switch is read at the time of the call, so a test can bring the network up between two
  // presses.
  const load = vi.fn(async () => {
    if (!network.isUp) throw new TypeError(`Failed to fetch dynamically imported module: /assets/${name}.js`)
    return { default: content }
  })
  return { network, load }
}

const heard = () => {
  const told = vi.fn()
  bus.on('notifyActionError', told)
  return told
}

it('shows a message in place of a component whose script is missing, and fetches it again when pressed', async () => {
  // `lazy` declares no props, so `name` arrives as an attribute and must be handed on to the
  // fetched component.
  const { network, load } = script((_: object, { attrs }: Context) => h('p', `Notes of ${attrs.name}`))
  const page = mount(lazy(load), { props: { name: 'Anna' } as object })
  await flushPromises()
  expect(page.text()).toContain('try again')
  network.isUp = true
  await page.find('button').trigger('click')
  await flushPromises()
  expect(page.text()).toBe('Notes of Anna')
})

it('fetches a small missing component again by itself, and keeps its room until then', async () => {
  // The fake clock has to be there before the mount, or the waiting time before the next attempt
  // would be real.
  vi.useFakeTimers()
  const { network, load } = script(() => 'Notes')
  const page = mount(lazy(load, { isSmall: true, place: 'room' }))
  await vi.advanceTimersByTimeAsync(500)
  // No text at all: a small component leaves out the message and its button, so only the timer can
  // bring it back.
  expect(page.text()).toBe('')
  expect(page.find('.room').exists()).toBe(true)
  network.isUp = true
  await vi.advanceTimersByTimeAsync(1000)
  expect(page.text()).toBe('Notes')
  expect(page.find('.room').exists()).toBe(false)
})

it('opens a dialog whose script was missing at the next press', async () => {
  const opened = vi.fn()
  const { network, load } = script({ setup: () => useBus('registerUpdateClient', opened), render: () => null })
  const told = heard()
  mount(lazyDialog(load, 'registerUpdateClient'))
  await flushPromises()
  // The first fetch, in the background, has failed by now, but nobody has asked for the dialog
  // yet, so nobody is told.
  expect(told).not.toHaveBeenCalled()

  const press = async () => {
    bus.emit('registerUpdateClient', [null, null])
    await flushPromises()
  }
  await press()
  expect([told.mock.calls.length, opened.mock.calls.length]).toEqual([1, 0])
  network.isUp = true
  await press()
  expect([told.mock.calls.length, opened.mock.calls.length]).toEqual([1, 1])
  await press()
  // The third press reaches the mounted dialog itself and loads nothing. The four loads are one at
  // the mount, one at the failed press, and two at the successful one: `fetchNow` tries the script
  // first and then has `script.load()` take it over.
  expect([opened.mock.calls.length, load.mock.calls.length]).toEqual([2, 4])
})

it('counts a dialog as closed when its script could not be fetched, so that the next press opens it', async () => {
  const { network, load } = script((_: object, { attrs }: Context) => (attrs.modelValue ? 'Company' : null))
  const told = heard()
  const isOpen = ref(false)
  const Company = lazyDialog(load)
  const page = mount(() =>
    h(Company, { modelValue: isOpen.value, 'onUpdate:modelValue': (open: boolean) => (isOpen.value = open) } as object),
  )
  await flushPromises()
  isOpen.value = true
  await flushPromises()
  // The failure has set `isOpen` back to false. If it stayed true, setting it to true again would
  // change nothing, and the watcher in `lazyDialog` would not run.
  expect([isOpen.value, told.mock.calls.length]).toEqual([false, 1])
  network.isUp = true
  isOpen.value = true
  await flushPromises()
  expect([page.text(), told.mock.calls.length]).toEqual(['Company', 1])
})

it('loads the client anew, but once, for a script that stays missing though the server answers', async () => {
  // The reload does nothing here, so the same pages can be pressed again after it.
  const reload = vi.spyOn(location, 'reload').mockReturnValue()
  const isTyped = ref(false)
  const [part, form, dialog] = ['part', 'form', 'dialog'].map((name) => script(() => null, name).load)
  // This must come after the calls of `script`, since that stubs `fetch` too, with an answer of
  // 503.
  vi.stubGlobal('fetch', async () => new Response('build 7'))
  // Each page also registers a check for unsaved input, which the last part of the test switches
  // on by `isTyped`.
  const show = (load: typeof part) => mount({ setup: () => (useUnsaved(() => isTyped.value), () => h(lazy(load!))) })
  const pages = [show(part), show(form)]
  mount(lazyDialog(dialog!, 'registerUpdateClient'))
  await flushPromises()
  expect(reload).not.toHaveBeenCalled()

  const refresh = async (page: (typeof pages)[number]) => (await page.find('button').trigger('click'), flushPromises())
  const ask = () => (bus.emit('registerUpdateClient', [null, null]), flushPromises())
  for (const [press, reloads] of [
    [() => refresh(pages[0]!), 1],
    [() => refresh(pages[0]!), 1],
    [ask, 1],
    [ask, 2],
    [ask, 2],
  ] as const) {
    // The first page reloads at its first press and not again at its second. The dialog only shows
    // a message at its first failed press, reloads at the second, which makes two in all, and
    // stays at two after the third.
    await press()
    expect(reload).toHaveBeenCalledTimes(reloads)
  }

  // These two classes are enough for the element to count as an open dialog.
  const payment = document.body.appendChild(document.createElement('div'))
  payment.className = 'v-dialog v-overlay--active'
  // The second page has not used up its own reload yet, so only the open dialog can hold it back.
  await refresh(pages[1]!)
  expect(reload, 'somebody may be paying in an open dialog').toHaveBeenCalledTimes(2)
  payment.remove()

  isTyped.value = true
  for (const mayBeLost of [false, true]) {
    await refresh(pages[1]!)
    expect(reload).toHaveBeenCalledTimes(2)
    // With something typed, the press leads to a question instead of a reload. The answer false
    // leaves the count at two, and true makes it three.
    currentAlert.value!.answer(mayBeLost)
    await flushPromises()
  }
  expect(reload).toHaveBeenCalledTimes(3)
})
