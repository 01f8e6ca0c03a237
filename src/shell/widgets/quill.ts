import Quill, { Delta } from 'quill'
import 'quill/dist/quill.snow.css'
import { asksService } from './cleanHtml'

export type Toolbar = readonly (string | object)[]

/** What the tools write, and pasted links and pictures. Frames of other sites are left out. */
const formats = [
  ...['font', 'size', 'bold', 'italic', 'underline', 'strike', 'script', 'color', 'background', 'link', 'image'],
  ...['header', 'align', 'blockquote', 'list', 'indent'],
]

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

/** As the editor names its buttons: by what they set, such as "align". */
function nameLists(bar: HTMLElement) {
  for (const label of bar.querySelectorAll('.ql-picker-label'))
    label.ariaLabel = /ql-(?!picker)(\w+)/.exec(label.parentElement!.className)?.[1] ?? null
}

export function createEditor(container: HTMLElement, placeholder: string, toolbar: Toolbar) {
  const modules = { toolbar, keyboard: { bindings: { tab } } }
  const editor = new Quill(container, { theme: 'snow', placeholder, modules, formats })
  editor.clipboard.addMatcher('img', (picture, delta) =>
    asksService((picture as HTMLElement).getAttribute('src') ?? '') ? new Delta() : delta,
  )
  editor.root.setAttribute('role', 'textbox')
  editor.root.ariaLabel = placeholder
  leadByArrows(toolbarOf(editor))
  nameLists(toolbarOf(editor))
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
