/*
 * Checks the editor of promotions against a small service in memory, where POST and PUT change the
 * same array that GET reads. This lets a test change a promotion behind the editor's back and then
 * see both what is sent and what the fields show after saving.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeService } from '../../tests/fakeService'
import PromotionsWrapper from './PromotionsWrapper.vue'

const PATH = 'api/v2/owner/promotions'

async function open(type: 'default' | 'presentation', maximumPromotions?: number) {
  const promotions = [
    { id: 1, type, title: 'Friends', text: 'Bring one', action_url: null },
    { id: 2, type, title: 'Sauna', text: 'Open again', action_url: null },
  ]
  const sent = fakeService({
    // Answers with a copy. With the array itself, a later change to it could reach the editor
    // without any request.
    [`GET ${PATH}?type=${type}`]: () => ({ data: { promotions: structuredClone(promotions) } }),
    // The new promotion gets the fixed id 3, so a test can add only one without repeating an id.
    [`POST ${PATH}`]: ({ body }) => (promotions.push({ ...(body as (typeof promotions)[0]), id: 3 }), {}),
    [`PUT ${PATH}/1`]: ({ body }) => (Object.assign(promotions[0]!, body), {}),
  })
  const editor = mount(PromotionsWrapper, {
    props: { type, maximumPromotions },
    attachTo: document.body,
    global: { stubs: { RouterLink: true } },
  })
  await flushPromises()
  const changes = () => sent.filter(({ call }) => !call.startsWith('GET')).map(({ body }) => body)
  // With two stored promotions, index 2 is the empty form for a new one.
  const texts = () => editor.findAll<HTMLTextAreaElement>('textarea[name=text]')
  const save = async (card: number) => {
    await editor.findAll('form')[card]!.trigger('submit')
    await flushPromises()
  }
  return { promotions, editor, changes, texts, save }
}

it('saves one promotion, and keeps what is typed in the others and what a colleague has changed', async () => {
  const { promotions, editor, changes, texts, save } = await open('default')
  await texts()[1]!.setValue('Half typed')
  await texts()[0]!.setValue('Bring two')
  await editor.get('input[name=action_url]').setValue('gym.example/friends')
  // Changes the title only in the service. The editor has loaded the old one, yet saving must not
  // write that back, because nobody touched the field.
  promotions[0]!.title = 'Friends and family'
  await save(0)
  // The address was typed without a protocol; it is sent, and then shown, with https.
  const address = 'https://gym.example/friends'
  expect(changes()).toEqual([{ title: 'Friends and family', text: 'Bring two', action_url: address, type: 'default' }])
  expect(texts().map(({ element }) => element.value)).toEqual(['Bring two', 'Half typed', ''])
  expect(editor.get<HTMLInputElement>('input[name=action_url]').element.value).toBe(address)
})

it('offers fields for another text of the kiosk until it has the maximum', async () => {
  // Two of three are taken, so there is one empty form, and none is left once it is saved.
  const { editor, changes, texts, save } = await open('presentation', 3)
  expect(editor.find('input[name=title], input[name=action_url]').exists()).toBe(false)
  await texts()[2]!.setValue('Protein 10 % off')
  await save(2)
  // These texts have no title field, so a dash is sent as the title.
  expect(changes()).toEqual([{ title: '-', text: 'Protein 10 % off', action_url: '', type: 'presentation' }])
  expect(texts().map(({ element }) => element.value)).toEqual(['Bring one', 'Open again', 'Protein 10 % off'])
})

it('keeps the text of a new promotion that is begun while the former one is being saved', async () => {
  const { editor, texts } = await open('default')
  await editor.findAll('input[name=title]')[2]!.setValue('Summer')
  await texts()[2]!.setValue('Ten weeks for the price of eight')
  // Deliberately not awaited: the next text has to be typed while this save is still under way.
  editor.findAll('form')[2]!.trigger('submit')
  await texts()[2]!.setValue('And in autumn')
  await flushPromises()
  expect(
    texts()
      .map(({ element }) => element.value)
      .slice(2),
  ).toEqual(['Ten weeks for the price of eight', 'And in autumn'])
  expect(editor.findAll<HTMLInputElement>('input[name=title]').at(-1)!.element.value).toBe('')
})
