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

export function createEditor(container: HTMLElement, placeholder: string, toolbar: Toolbar) {
  const modules = { toolbar, keyboard: { bindings: { tab } } }
  const editor = new Quill(container, { theme: 'snow', placeholder, modules, formats })
  editor.clipboard.addMatcher('img', (picture, delta) =>
    asksService((picture as HTMLElement).getAttribute('src') ?? '') ? new Delta() : delta,
  )
  editor.root.setAttribute('role', 'textbox')
  editor.root.ariaLabel = placeholder
  return editor
}

export function enable(editor: Quill, isEnabled: boolean) {
  editor.enable(isEnabled)
  ;(editor.getModule('toolbar') as { container: HTMLElement }).container.inert = !isEnabled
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
