import { isAxiosError } from 'axios'
import { bus } from './bus'
import { bridge } from './bridge'
import { PATIENCE_WITH_FILES, type Answer } from './http'
import { t } from './texts'

/** The options of a request that is answered with a file. */
export const bytes = { responseType: 'blob', timeout: PATIENCE_WITH_FILES, changesNothing: true } as const

const unquoted = (text: string) => text.replaceAll('"', '')
const afterFilename = (header: string) => header.split('filename=')[1]?.split(/;\s*filename\*=/)[0] ?? ''
const day = (date: Date) => date.toDateString()

/** How the name of a file is found in the answer's Content-Disposition header. */
const nameRules = {
  'after filename=': (header: string) => unquoted(afterFilename(header)),
  dated: (header: string) => `${day(new Date())} ${unquoted(afterFilename(header))}`,
  quoted: (header: string) => /"(.*)"/.exec(header)?.[1] ?? '',
  encoded(header: string) {
    const encoded = /filename\*=utf-8''([^;]*)/i.exec(header)?.[1]
    if (encoded === undefined) return unquoted(afterFilename(header))
    try {
      return decodeURIComponent(encoded)
    } catch {
      return ''
    }
  },
}

export type NameRule = keyof typeof nameRules

/** Only the last part of a path, without control characters: the name comes from outside. */
function plainName(text: string) {
  const name = text
    .replace(/^.*[/\\]/s, '')
    .replace(/[\u0000-\u001f\u007f]/g, '')
    .trim()
  return /^\.*$/.test(name) ? '' : name
}

export function fileName(header: string, rule: NameRule): string {
  return plainName(nameRules[rule](header)) || plainName(unquoted(afterFilename(header))) || 'download'
}

/** Saves the file that a request answers with. In the phone shell the file is written and opened afterwards. */
export async function download(rule: NameRule, request: Answer<Blob>): Answer<Blob> {
  const response = await request.catch(async (error: unknown) => {
    // The refusal arrives as bytes, too.
    if (isAxiosError(error) && error.response?.data instanceof Blob)
      error.response.data = await error.response.data
        .text()
        .then(JSON.parse)
        .catch(() => ({}))
    throw error
  })
  const header = response.headers['content-disposition']
  if (typeof header !== 'string') throw new Error('The download has no name')

  const name = fileName(header, rule)
  if (bridge.isNativePlatform) openOnPhone(response.data, name).catch(() => bus.emit('notifyActionError', []))
  else saveInBrowser(response.data, name)
  return response
}

async function openOnPhone(file: Blob, name: string) {
  const path = `KVRMyGym/${name}`
  const { uri } = await bridge.filesystem.writeFile({
    path,
    data: await base64(file),
    directory: bridge.documents,
    recursive: true,
  })
  const place = [[`${t('file_is_saved_in_documents')} ${path}`]]
  // Not every phone has an app for spreadsheets.
  await bridge.fileOpener
    .open({ filePath: uri, contentType: file.type || undefined })
    .catch(() => bus.emit('notifyActionSuccess', place))
}

function base64(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).split(',', 2)[1] ?? '')
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

function saveInBrowser(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  document.body.append(link)
  link.click()
  link.remove()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
