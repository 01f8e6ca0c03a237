import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import vuetify, { transformAssetUrls } from 'vite-plugin-vuetify'
import { kitBreakpoints } from '../../vite/kit-breakpoints.ts'
import { usedIcons } from '../../vite/used-icons.ts'

const src = fileURLToPath(new URL('../../src', import.meta.url))

/** The page that shows every shared widget: `npx vite tests/widgets`. No part of the product. */
export default defineConfig({
  root: fileURLToPath(new URL('.', import.meta.url)),
  resolve: { alias: { '@': src } },
  plugins: [vue({ template: { transformAssetUrls } }), vuetify({ autoImport: true }), kitBreakpoints(), usedIcons(src)],
  build: { target: 'esnext', chunkSizeWarningLimit: 4000 },
})
