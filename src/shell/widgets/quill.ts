import Quill, { Delta } from 'quill'
import Picture from 'quill/formats/image'
import 'quill/dist/quill.snow.css'
import { hasText, t } from '@/platform/texts'
import { asksService, hideCookies, mayActByLink } from './cleanHtml'

export type Toolbar = readonly (string | object)[]

/** What a text may contain: what the tools write, and pasted links and pictures, but no frames of other sites. */
const formats = [
  ...['font', 'size', 'bold', 'italic', 'underline', 'strike', 'script', 'color', 'background', 'link', 'image'],
  ...['header', 'align', 'blockquote', 'list', 'indent'],
]

/** Whether others see a picture, too. What is pasted from Word names a file on the writer's own computer. */
const isForAll = (address: string) =>
  !asksService(address) && ['https:', 'http:', 'data:'].includes(new URL(address, location.href).protocol)

/**
 * While somebody writes, pictures are fetched without cookies. The attributes for that aren't stored with the text, nor
 * is the style that hides a picture which can't be loaded at the moment.
 */
class ForeignPicture extends Picture {
  static create(address: string) {
    const picture = super.create(address)
    hideCookies(picture)
    return picture
  }
  html() {
    const picture = this.domNode.cloneNode() as Element
    for (const name of ['referrerpolicy', 'crossorigin', 'style']) picture.removeAttribute(name)
    return picture.outerHTML
  }
}
Quill.register({ 'formats/image': ForeignPicture }, true)

/** Tab leaves the editor as it leaves every field. */
const tab = { key: 'Tab', handler: () => true }

const toolbarOf = (editor: Quill) => (editor.getModule('toolbar') as { container: HTMLElement }).container

/** Tab leads past two dozen tools to the text, and the arrows from one tool to the next. */
function leadByArrows(toolbar: HTMLElement) {
  const tools = [...toolbar.querySelectorAll<HTMLElement>('button, .ql-picker-label')]
  const offer = (offered: EventTarget | null) => tools.forEach((tool) => (tool.tabIndex = tool === offered ? 0 : -1))
  const indexOf = ({ target }: Event) => tools.indexOf(target as HTMLElement)
  offer(tools[0]!)
  toolbar.addEventListener('focusin', (event) => indexOf(event) >= 0 && offer(event.target))
  toolbar.addEventListener('keydown', (event) => {
    const step = { ArrowRight: 1, ArrowLeft: -1 }[event.key]
    if (!step || indexOf(event) < 0) return
    event.preventDefault()
    tools.at((indexOf(event) + step) % tools.length)!.focus()
  })
}

/** The name of a tool, such as "Align right" or "Heading 2", from the format that it sets and its value. */
function nameOf(format: string, value = '') {
  const [whole, general] = [`editor.${format}_${value}`, `editor.${format}`]
  if (value && hasText(whole)) return t(whole)
  return hasText(general) ? `${t(general)} ${value}`.trim() : null
}

/** Translates what the editor writes in English: the names of its tools, their lists, and the box that shows a link. */
function translate(toolbar: HTMLElement, link: HTMLElement) {
  const formatOf = ({ className }: Element) => /ql-(?!picker)(\w+)/.exec(className)![1]!
  for (const tool of toolbar.querySelectorAll('button')) tool.ariaLabel = nameOf(formatOf(tool), tool.value)
  for (const list of toolbar.querySelectorAll('.ql-picker')) {
    const format = formatOf(list)
    const label = list.querySelector<HTMLElement>('.ql-picker-label')!
    label.ariaLabel = nameOf(format)
    if (format !== 'header' && format !== 'size') continue
    for (const { dataset, classList } of list.querySelectorAll<HTMLElement>('.ql-picker-item')) {
      dataset.label = dataset.value ? nameOf(format, dataset.value)! : t('editor.normal')
      if (classList.contains('ql-selected')) label.dataset.label = dataset.label
    }
  }
  link.dataset.name = `${t('editor.link')}:`
  Object.assign(link.querySelector<HTMLElement>('.ql-action')!.dataset, { edit: t('edit'), save: t('save') })
  link.querySelector<HTMLElement>('.ql-remove')!.dataset.name = t('delete')
}

/** A text that somebody else has written is also read here. Its links stay in the text, but those that act don't open. */
function holdBack(event: Event) {
  const link = (event.target as Element).closest('a')?.getAttribute('href')
  if (link && mayActByLink(link)) event.preventDefault()
}

export function createEditor(container: HTMLElement, placeholder: string, toolbar: Toolbar) {
  const modules = { toolbar, keyboard: { bindings: { tab } } }
  const editor = new Quill(container, { theme: 'snow', placeholder, modules, formats, bounds: container })
  editor.clipboard.addMatcher('img', (picture, delta) =>
    isForAll((picture as HTMLElement).getAttribute('src') ?? '') ? delta : new Delta(),
  )
  for (const type of ['click', 'auxclick']) container.addEventListener(type, holdBack)
  editor.root.setAttribute('role', 'textbox')
  editor.root.ariaLabel = placeholder
  leadByArrows(toolbarOf(editor))
  translate(toolbarOf(editor), container.querySelector('.ql-tooltip')!)
  return editor
}

export function enable(editor: Quill, isEnabled: boolean) {
  editor.enable(isEnabled)
  toolbarOf(editor).inert = !isEnabled
}

export function showHtml(editor: Quill, html: string) {
  editor.setContents(editor.clipboard.convert({ html }), 'silent')
  editor.history.clear()
}

/** Blanks and empty lines alone are no text. */
const isWritten = (editor: Quill) =>
  editor.getContents().ops.some(({ insert }) => typeof insert !== 'string' || insert.trim())

/** The text as others show it: with real lists, breaking lines and empty lines. Nothing for an empty one. */
export const htmlOf = (editor: Quill) =>
  isWritten(editor)
    ? editor
        .getSemanticHTML()
        .replaceAll('&nbsp;', ' ')
        .replace(/(<p[^>]*>)<\/p>/g, '$1<br></p>')
    : ''
