import createPurifier from 'dompurify'

const purifier = createPurifier(window)

// A link leaves the client open.
purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.tagName !== 'A') return
  element.setAttribute('target', '_blank')
  element.setAttribute('rel', 'noopener noreferrer')
})

/** HTML from outside without what could run, send or restyle the page. */
export const cleanHtml = (html: string) =>
  purifier.sanitize(html, { USE_PROFILES: { html: true }, FORBID_TAGS: ['style', 'form', 'input', 'button'] })
