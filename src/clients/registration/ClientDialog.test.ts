/*
 * Drives the registration dialog from outside, as the rest of the program does: events on the bus
 * open and close it, and the tests read the result from the document's body. Each test starts with
 * an empty fake service and a freshly mounted dialog, then calls `open`, with the uuid of a card
 * that was read or without one for a pressed button. The stores and the storage are set up
 * directly where a test needs a scan, a setting or a refusal of the service. The tests cover when
 * the dialog may open, what it fills in, and what keeps it from closing or saving.
 */
import { DOMWrapper, flushPromises, mount } from '@vue/test-utils'
import { AxiosError } from 'axios'
import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { storage } from '@/platform/storage'
import { useBeeps } from '@/store/beeps'
import { useCategories } from '@/store/categories'
import { useClients } from '@/store/clients'
import { fakeService } from '../../../tests/fakeService'
import { useCardClaim } from '../cards/useCardClaim'
import ClientDialog from './ClientDialog.vue'

/**
 * The overlay is rendered into the body, outside the wrapper that `mount` returns, so lookups
 * start here.
 */
const page = new DOMWrapper(document.body)
/**
 * Goes from the start of the label's text to the input that names this label in `aria-labelledby`.
 * The start is enough because a label may go on, as "Categories *" does. The label has to be on
 * the page already, so the dialog must be open.
 */
const field = (name: string) => {
  const label = page.findAll('label').find((one) => one.text().startsWith(name))!
  return page.get<HTMLInputElement>(`[aria-labelledby="${label.attributes('id')}"]`)
}
const open = (uuid: string | null = null) => {
  bus.emit('registerUpdateClient', [null, uuid])
  return flushPromises()
}

beforeEach(() => {
  fakeService({})
  mount(ClientDialog, { attachTo: document.body })
})

it('stays closed while a card is read for something else, or where the device blocks registrations', async () => {
  const told = vi.fn()
  bus.on('notifyActionWarning', told)
  // The claim on cards belongs to a component of its own, so that unmounting it can end the claim
  // without touching the dialog.
  const cardDialog = mount({ setup: () => useCardClaim(() => true), render: () => null })
  await open('ab')
  expect(page.find('form').exists()).toBe(false)
  cardDialog.unmount() // its page is left
  storage.set('localSettings-blockNewClientNotification', 1)
  await open('ab')
  // A card that is read while registrations are blocked is passed over silently; the warning comes
  // only with the `open()` below, which has no uuid.
  expect([page.find('form').exists(), told.mock.calls.length]).toEqual([false, 0])
  await open()
  expect(page.find('form').exists()).toBe(false)
  expect(told.mock.calls, 'whoever pressed a button learns why').toEqual([
    [[['Local settings: Block new client registration']]],
  ])
  storage.remove('localSettings-blockNewClientNotification')
  // With both the claim and the setting gone, the same card opens the form, so nothing else had
  // kept it closed.
  await open('ab')
  expect(page.find('form').exists()).toBe(true)
})

it.each([
  ['pause', false],
  ['leave the field', true],
])('stays closed while people type or work in a dialog, until they %s', async (_, goesOn) => {
  // Lets the "pause" case pass ten seconds at once.
  vi.useFakeTimers()
  const told = vi.fn()
  bus.on('notifyActionWarning', told)
  const isOpen = () => page.find('form').exists()
  // One element plays both parts: its classes make it an open dialog first, and later it is the
  // field that somebody types in.
  const other = document.body.appendChild(document.createElement('input'))
  other.className = 'v-dialog v-overlay--active'
  await open('ab')
  expect([isOpen(), told.mock.calls.length], 'with a dialog').toEqual([false, 0])
  // Marks the code as scanned at this desk, where somebody waits for a reaction and so gets a
  // warning.
  useBeeps().scannedCodes = ['0042']
  await open('0042')
  expect([isOpen(), told.mock.calls.length], 'with a dialog, scanned here').toEqual([false, 1])
  // The count stays at 1, because the one scan made here has already been answered.
  await open('0042')
  expect([isOpen(), told.mock.calls.length], 'then scanned at another desk').toEqual([false, 1])
  // Without the class no other dialog is open, so from here on only the typing can hold the form
  // back.
  other.className = ''
  other.focus()
  other.dispatchEvent(new Event('input', { bubbles: true }))
  await open('ab')
  expect(isOpen(), 'in the middle of a word').toBe(false)
  if (goesOn) other.blur()
  else vi.advanceTimersByTime(10_000)
  await open('ab')
  expect(isOpen(), 'after it').toBe(true)
})

it.each([
  ['fills in the number of a card that was scanned', '0042', '0042'],
  ['leaves the number empty for a card that was read at a door', 'ab', ''],
])('%s', async (_, uuid, number) => {
  // The code that was read decides, not the latest scan: "0042" is filled in although "0043"
  // follows it in the list, and "ab" is in no scan, so the field stays empty.
  Object.assign(useBeeps(), { eanCardScanned: true, scannedCodes: ['0042', '0043'] })
  await open(uuid)
  expect(field('Card number').element.value).toBe(number)
})

it.each(['Name and surname', 'Email', 'Phone number'])(
  'takes a code that the scanner types into "%s" as the card, and registers nobody yet',
  async (name) => {
    await open()
    await field('Name and surname').setValue('Eva Malá')
    const { element } = field(name)
    // Read after the name was set, so for the name field this is "Eva Malá", and for the others
    // what the form began with. The scan must leave exactly this behind.
    const former = element.value
    // The time stamp of an event is read-only and set by the browser, hence the redefined
    // property. It puts the keys 10 ms apart, as fast as a scanner and not a person.
    const press = (key: string, timeStamp: number) => {
      const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
      element.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }))
      return event
    }
    // A dispatched keydown types nothing by itself, so the character is added to the value after
    // each one.
    for (const [index, key] of [...'004201'].entries()) {
      press(key, index * 10)
      await field(name).setValue(element.value + key)
    }
    const enter = press('Enter', 60)
    await flushPromises()
    // Enter in a text field submits the form by default; preventing that is what keeps the scan
    // from registering anybody.
    expect(enter.defaultPrevented).toBe(true)
    expect([element.value, field('Card number').element.value]).toEqual([former, '004201'])
  },
)

it('closes, unless somebody has typed, once another desk has registered the holder of the card', async () => {
  // The closed dialog keeps its element on the page, so the class tells whether it is open.
  const isOpen = () => page.get('.v-dialog').classes().includes('v-overlay--active')
  const read = async (uuid: string, isNew: boolean) => {
    bus.emit('notification:CardNotification', { type: 'CardNotification', uuid, new: isNew })
    await flushPromises()
    return isOpen()
  }
  await open('ab')
  // Only the third message closes the dialog: the first still calls the card new, and the second
  // is about another card.
  expect([await read('ab', true), await read('cd', false), await read('ab', false)]).toEqual([true, true, false])
  await open('ab')
  await field('Name and surname').setValue('Eva Malá')
  expect(await read('ab', false)).toBe(true)
})

it('can not be saved while the birth date is half typed', async () => {
  storage.set('clients-bornAtType', 'text')
  await open()
  await field('Name and surname').setValue('Eva Malá')
  const save = page.get<HTMLButtonElement>('button[type=submit]').element
  const results: boolean[] = []
  // An empty date may be saved, February 31 doesn't exist, and 2004 was a leap year, so only the
  // middle text blocks the button.
  for (const text of ['', '31.02.2004', '29.02.2004']) {
    await field('Date of birth').setValue(text)
    await flushPromises()
    results.push(save.disabled)
  }
  expect(results).toEqual([false, true, false])
  storage.remove('clients-bornAtType')
})

it('stays open while it saves, and shows a refusal beside what was typed', async () => {
  await open()
  await field('Name and surname').setValue('Eva Malá')
  // Replaced once the request is made, so that the test decides how long the saving lasts.
  let refuse = () => {}
  const data = { errors: { login_email: ['Somebody has this address.'] } }
  useClients().storeClient = () =>
    new Promise(
      (_, reject) => (refuse = () => reject(new AxiosError('', '', undefined, null, { status: 422, data } as never))),
    )
  await page.get('form').trigger('submit')
  // Escape is pressed while the request is still pending, when closing would lose what was typed.
  await page.get('form').trigger('keydown', { key: 'Escape' })
  refuse()
  await flushPromises()
  expect(field('Name and surname').element.value).toBe('Eva Malá')
  expect(page.get('.v-overlay').classes()).toContain('v-overlay--active')
  // The service names the field `login_email`, as the request does, yet the message has to appear
  // at "Email".
  expect(page.get('.v-input--error').text()).toMatch(/^Email.*Somebody has this address\.$/)
  await field('Email').setValue('eva@mail.example')
  expect(page.find('.v-input--error').exists()).toBe(false)
  await page.get('[aria-label="Close"]').trigger('click')
  expect(page.get('.v-overlay').classes()).not.toContain('v-overlay--active')
})

it('asks for the calling code of a phone number where it does not know that of the country', async () => {
  const store = vi.spyOn(useClients(), 'storeClient').mockResolvedValue({ data: {} } as never)
  await open()
  await field('Name and surname').setValue('Ewa Nowak')
  // Nine digits are fewer than the ten that `lacksCallingCode` expects of a number with its code,
  // so nothing is sent; eleven digits pass, and the hint disappears.
  for (const [phone, calls] of [
    ['601 234 567', 0],
    ['48 601 234 567', 1],
  ] as const) {
    await field('Phone number').setValue(phone)
    await page.get('form').trigger('submit')
    await flushPromises()
    expect(store).toHaveBeenCalledTimes(calls)
    expect(page.text().includes('Start the phone number with its country code')).toBe(!calls)
  }
})

it('shows a refusal of the categories, which managers have to choose, at their field', async () => {
  useCategories().assignableCategories = [{ id: 3, name: 'Student', hex_color: '#1565c0', priority: 0 }]
  await open()
  await field('Name and surname').setValue('Eva Malá')
  const data = { errors: { categories: ['Choose at least one.'] } }
  useClients().storeClient = () =>
    Promise.reject(new AxiosError('', '', undefined, null, { status: 422, data } as never))
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(page.get('.v-input--error').text()).toMatch(/^Categories \*.*Choose at least one\.$/)
})

it('no longer asks for the name once the e-mail address has filled it in', async () => {
  vi.useFakeTimers()
  // Without a uuid, the answer brings only a name.
  const client = { user: { name: 'Eva Malá' }, uuid: null }
  fakeService({ 'POST api/v2/manager/clients/email/check': { data: { client } } })
  await open()
  const name = field('Name and surname')
  await name.trigger('focus')
  // Leaving the empty field brings up its error, which has to go later although nobody types
  // there.
  await name.trigger('blur')
  await flushPromises()
  expect(page.findAll('.v-input--error')).toHaveLength(1)
  await field('Email').setValue('eva@mail.example')
  // Longer than the 300 ms that the check of the address waits for further typing.
  await vi.advanceTimersByTimeAsync(400)
  expect(name.element.value).toBe('Eva Malá')
  expect(page.findAll('.v-input--error')).toHaveLength(0)
})
