import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const file = 'licences.md'

/**
 * The build lists the licences of what is in it. This adds what it misses: the service worker is built apart, and one
 * library asks for more than its own text.
 */
export const licences = (): Plugin => ({
  name: 'licences',
  apply: 'build',
  config: () => ({ build: { license: { fileName: file } } }),
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const list = bundle[file]
      if (list?.type !== 'asset') throw new Error(`The build has written no ${file}`)
      list.source += `
## workbox (MIT)

${readFileSync('node_modules/workbox-core/LICENSE', 'utf8')}
## About heic-to

It converts photos from some phones, is used unchanged, and stands in a file of its own, \`assets/heic-to-*.js\`, which
may be replaced by another version. Its source is at https://github.com/hoppergee/heic-to. Its licence adds to the GNU
General Public License, which is in \`licences/GPL-3.0.txt\`.
`
    },
  },
})
