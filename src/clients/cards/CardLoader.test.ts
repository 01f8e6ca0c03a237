/*
 * Plays sequences of scanning, typing, reading and deleting against the card field and compares
 * the number and chip id that remain. A small parent component holds both values and passes every
 * update back as props, so the field works as it would in a form. The table of cases spells out
 * which source of a chip id wins over which. A last test covers the field when it is disabled and
 * a barcode is scanned.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, reactive } from 'vue'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import { typeCode } from '../../../tests/typeCode'
import CardLoader from './CardLoader.vue'

type Card = { number: string | null; uuid: string | null }
/**
 * One step may hold several actions, which run in the order scan, type, delete, bring, read.
 * `reads` announces a new card and `readsKnown` one that belongs to somebody. `brings` sets the
 * chip id from outside, as when a known person is chosen, and null takes it away.
 */
type Step = {
  scans?: string
  types?: string
  reads?: string
  readsKnown?: string
  deletes?: true
  brings?: string | null
}

async function play(card: Card, steps: Step[], hasUuid = false) {
  const state = reactive({ ...card })
  // An update without a value is stored as null, so the results below never contain undefined.
  const Form = defineComponent(
    () => () =>
      h(CardLoader, {
        ...state,
        hasUuid,
        'onUpdate:number': (number) => (state.number = number ?? null),
        'onUpdate:uuid': (uuid) => (state.uuid = uuid ?? null),
      }),
  )
  const form = mount(Form)
  // The field may correct its values right after mounting. The last case has no steps and relies
  // on this: number 1 without a chip becomes chip id 1.
  await nextTick()
  for (const { scans, types, reads, readsKnown, deletes, brings } of steps) {
    if (scans) await typeCode(scans)
    // Compares with undefined because an empty text is a step of its own, which clears the field.
    // For `brings` null is such a value.
    if (types !== undefined) await form.get('input').setValue(types)
    if (deletes) await form.get('[aria-label="Delete card"]').trigger('click')
    if (brings !== undefined) state.uuid = brings
    const uuid = reads ?? readsKnown
    if (uuid) bus.emit('notification:CardNotification', { type: 'CardNotification', uuid, new: Boolean(reads) })
    // An update goes from the field to `state` and comes back as a prop. The second tick leaves
    // time for what the field does in response to that.
    await nextTick()
    await nextTick()
  }
  return { ...state }
}

const none: Card = { number: '', uuid: null }

// A typed number doubles as chip id until a better source appears. Equality alone doesn't prove
// that the id came from the number: after reading "12" and typing "12", then "123", the chip must
// still be "12". With a saved record, number 1 and chip 1 do count as the same, and correcting one
// to 2 corrects both. A read card doesn't replace another one read before, but it does replace a
// saved chip or a phone, whose id starts with "mobile-". A scan replaces either, except that the
// client's own number brings back the saved chip.
it.each<[what: string, card: Card, steps: Step[], result: Card, hasUuid?: boolean]>([
  ['a typed number serves as chip id', none, [{ types: '12' }, { types: '123' }], { number: '123', uuid: '123' }],
  ['a blank that was pasted along is left out', none, [{ types: '123 ' }], { number: '123', uuid: '123' }],
  ['a read chip wins when it comes last', none, [{ types: '123' }, { reads: '04a2' }], { number: '123', uuid: '04a2' }],
  [
    'a read chip wins when it comes first',
    none,
    [{ reads: '04a2' }, { types: '123' }],
    { number: '123', uuid: '04a2' },
  ],
  [
    'a read chip stays when the typed number is the same for a moment',
    none,
    [{ reads: '12' }, { types: '12' }, { types: '123' }],
    { number: '123', uuid: '12' },
  ],
  [
    'emptying the number keeps the read chip',
    none,
    [{ reads: 'ab' }, { types: '1' }, { types: '' }],
    { number: '', uuid: 'ab' },
  ],
  ['the first read card stays', none, [{ reads: 'ab' }, { reads: 'cd' }], { number: '', uuid: 'ab' }],
  [
    'a scanned card stays when another one is read',
    none,
    [{ scans: '1042' }, { reads: 'cd' }],
    { number: '1042', uuid: '1042' },
  ],
  [
    'a scanned card takes the place of one that was read at a door',
    none,
    [{ reads: 'cd' }, { scans: '1042' }],
    { number: '1042', uuid: '1042' },
  ],
  [
    'a scanned replacement takes the chip from a lost card',
    { number: '1', uuid: 'ab' },
    [{ scans: '1042' }],
    { number: '1042', uuid: '1042' },
    true,
  ],
  [
    "the client's own card keeps its chip, also when it is scanned after another one",
    { number: '1041', uuid: 'ab' },
    [{ scans: '1042' }, { scans: '1041' }],
    { number: '1041', uuid: 'ab' },
    true,
  ],
  ['a read card that belongs to somebody is ignored', none, [{ readsKnown: 'ab' }], none],
  [
    'a deleted card makes room for another',
    none,
    [{ reads: 'ab' }, { deletes: true }, { reads: 'cd' }],
    { number: '', uuid: 'cd' },
  ],
  [
    'a card of a known person stays when the number is typed',
    none,
    [{ brings: 'ab' }, { types: '1' }],
    { number: '1', uuid: 'ab' },
  ],
  [
    "a read card replaces a known person's phone",
    none,
    [{ brings: 'mobile-7' }, { reads: 'ab' }],
    { number: '', uuid: 'ab' },
  ],
  [
    'the number serves as chip id again when the known person is dropped',
    none,
    [{ brings: 'ab' }, { types: '1' }, { brings: null }],
    { number: '1', uuid: '1' },
  ],
  [
    'a corrected number keeps the chip of the record',
    { number: '1', uuid: 'ab' },
    [{ types: '2' }],
    { number: '2', uuid: 'ab' },
    true,
  ],
  [
    'a corrected number keeps the phone that opens the door',
    { number: '1', uuid: 'mobile-7' },
    [{ types: '2' }],
    { number: '2', uuid: 'mobile-7' },
    true,
  ],
  [
    'a corrected number corrects the chip id, too, if both were the same',
    { number: '1', uuid: '1' },
    [{ types: '2' }],
    { number: '2', uuid: '2' },
    true,
  ],
  [
    'a read card replaces the chip of the record',
    { number: '1', uuid: 'ab' },
    [{ reads: 'cd' }],
    { number: '1', uuid: 'cd' },
    true,
  ],
  [
    'a number without a chip serves as chip id from the start',
    { number: '1', uuid: null },
    [],
    { number: '1', uuid: '1' },
  ],
])('%s', async (_, card, steps, result, hasUuid) => {
  expect(await play(card, steps, hasUuid)).toEqual(result)
})

it('refuses a barcode where only the chip of a card counts', async () => {
  // The service answers 404 to the check of the scanned code, which must lead to one warning.
  fakeService({ 'POST api/v2/manager/clients/uuid/check': { status: 404 } })
  const told = vi.fn()
  bus.on('notifyActionWarning', told)
  const field = mount(CardLoader, { props: { disabled: true, title: 'Special card', number: '', uuid: null } })
  await typeCode('2000012340000')
  await flushPromises()
  expect(told).toHaveBeenCalledOnce()
  // `emitted` gives undefined for an event that never happened, so neither value was touched.
  expect([field.emitted('update:number'), field.emitted('update:uuid')]).toEqual([undefined, undefined])
})
