import { createVuetify } from 'vuetify'
import { themes } from '../src/shell/themes.ts'
import { rewriteKit } from './rewrite-kit.ts'

const variations = { colors: ['primary', 'secondary'], lighten: 2, darken: 0 } // those in use

const stylesOf = (defaultTheme: 'light' | 'dark') =>
  createVuetify({ theme: { themes, variations, defaultTheme } }).theme.styles.value

/** Elements outside of a theme get the light one, unless the page's `data-theme` says "dark". */
const themeStyles = () => {
  const ofDarkPage = stylesOf('dark').match(/^\s*:root \{[^}]*\}\n/gm)!
  return `${stylesOf('light')}
@layer vuetify-utilities.theme-base {
${ofDarkPage.join('').replaceAll(':root', ":root[data-theme='dark']")}}
`
}

/** Writes the styles of both themes into the kit's. It would otherwise make them in the browser at each start. */
export const kitTheme = () =>
  rewriteKit('kit-theme', ['styles/main.css'], (code, id, found) => {
    if (!/\/styles\/main\.css(\?|$)/.test(id)) return null
    found('styles/main.css')
    return code + themeStyles()
  })
