import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { bus } from '@/core/bus'
import Snackbar from './Snackbar.vue'

const shown = async () => {
  await nextTick()
  return document.querySelector('.v-snackbar__content')?.textContent?.replace(/\s+/g, ' ').trim()
}

it('tells an outcome with the first message of each entry', async () => {
  mount(Snackbar, { attachTo: document.body })

  bus.emit('notifyActionError', { email: ['Taken', 'Too long'], name: ['Missing'] })
  expect(await shown()).toBe('An error occurred, please try again laterTakenMissing')

  bus.emit('notifyActionError', [['Wrong password']])
  expect(await shown()).toBe('An error occurredWrong password')

  bus.emit('notifyActionError')
  expect(await shown()).toBe('An error occurred, please try again later')

  bus.emit('notifyBeepPerformed', ['Anna Check-in', 'green']) // a failure isn't pushed away
  expect(await shown()).toBe('An error occurred, please try again later')

  bus.emit('notifyActionSuccess', [['Card loaded']])
  expect(await shown()).toBe('The action was successfulCard loaded')
})

it('keeps a failure, and nothing else, when another layout opens', async () => {
  const former = mount(Snackbar, { attachTo: document.body })
  bus.emit('notifyActionError', [['Wrong password']])
  await nextTick()
  former.unmount()
  const next = mount(Snackbar, { attachTo: document.body })
  expect(await shown()).toBe('An error occurredWrong password')

  bus.emit('notifyActionSuccess')
  await nextTick()
  next.unmount()
  mount(Snackbar, { attachTo: document.body })
  expect(await shown()).toBeUndefined()
})
