import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { bus } from '@/platform/bus'
import { fakeService } from '../../../tests/fakeService'
import AttachmentDroppableElement from './AttachmentDroppableElement.vue'
import { refusalOf } from './uploads'

const call = 'POST api/v2/manager/attachments'
const file = (name: string, size = 3) => Object.defineProperty(new File(['abc'], name), 'size', { value: size })
const tooLarge = 'Maximum single file size limit exceeded'
const tooMany = 'The maximum number of files has been exceeded'
const refused = 'The maximum size limit for your files has been exceeded'
const outage = 'We are currently having a problem connecting to our servers'
const doubt = 'It may have gone through all the same. Please check before you try again'

it.each([
  ['a byte too much', [file('a.pdf', 20_000_001)], { maxSingleFileSize: 30_000_000 }, `${tooLarge} (20MB)`],
  ['just not too large', [file('a.pdf', 20_000_000)], {}, undefined],
  ['more than allowed', [file('a.png'), file('b.png')], { maxFiles: 1 }, `${tooMany} (1)`],
  ['none allowed', [file('a.png')], { maxFiles: 0 }, `${tooMany} (0)`],
  ['any number', [file('a.png'), file('b.png')], { maxFiles: null }, undefined],
  ['capitals', [file('Photo.JPG')], { allowedFileTypes: ['jpg'] }, undefined],
  ['the last ending', [file('archive.tar.gz')], { allowedFileTypes: ['tar'] }, 'Unsupported file type'],
  ['an own limit', [file('a.png', 2_000_001)], { maxSingleFileSize: 2_000_000 }, `${tooLarge} (2MB)`],
])('checks a batch: %s', (_, files, limits, refusal) => {
  expect(refusalOf(files, limits)).toBe(refusal)
})

async function drop(...files: File[]) {
  const told: unknown[] = []
  bus.on('*', (event, payload) => told.push(payload ? [event, payload] : event))
  const zone = mount(AttachmentDroppableElement, { props: { allowedFileTypes: ['pdf'] } })
  await zone.trigger('dragover')
  expect(zone.text()).toContain('Drop the documents to upload')
  await zone.trigger('drop', { dataTransfer: { files } })
  await flushPromises()
  expect(zone.text()).toContain('Drop your documents here')
  return told
}

it('sends what is dropped and has the screen reload', async () => {
  const sent = fakeService({ [call]: {} })
  expect(await drop(file('a.pdf'), file('b.pdf'))).toEqual(['initItems', 'notifyActionSuccess'])
  expect((sent[0]!.body as FormData).getAll('attachments[]')).toHaveLength(2)
})

it('sends nothing of a batch with a refused file', async () => {
  const sent = fakeService({ [call]: {} })
  expect(await drop(file('a.pdf'), file('b.exe'))).toEqual([['notifyActionError', [['Unsupported file type']]]])
  expect(sent).toEqual([])
})

it.each([
  ['the service refuses', { status: 413 }, [refused], []],
  ['the service is down', { status: 503 }, [outage], []],
  ['the service is silent', 'silence' as const, [outage, doubt], ['initItems']],
])('tells what happened when %s, and shows what came of it', async (_, answer, reasons, reloads) => {
  fakeService({ [call]: answer })
  const told = (await drop(file('a.pdf'))).filter((event) => event !== 'fetchLoggedUser')
  expect(told).toEqual([['notifyActionError', reasons.map((reason) => [reason])], ...reloads])
})
