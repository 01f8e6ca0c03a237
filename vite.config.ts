import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { VitePWA } from 'vite-plugin-pwa'
import vuetify, { transformAssetUrls } from 'vite-plugin-vuetify'
import { defineConfig } from 'vitest/config'
import { areaChunks } from './vite/area-chunks.ts'
import { buildVersion } from './vite/build-version.ts'
import { compileAhead, firstChunks, nameTexts, preloadChunks } from './vite/first-chunks.ts'
import { kitBreakpoints } from './vite/kit-breakpoints.ts'
import { kitFields } from './vite/kit-fields.ts'
import { kitRoles } from './vite/kit-roles.ts'
import { kitTheme } from './vite/kit-theme.ts'
import { licences } from './vite/licences.ts'
import { usedIcons } from './vite/used-icons.ts'
import { usedStyles } from './vite/used-styles.ts'

const src = fileURLToPath(new URL('./src', import.meta.url))

/** The precache holds the page shell alone; as its settings are part of it, a changed one is a new revision. */
const installable = VitePWA({
  strategies: 'injectManifest',
  srcDir: 'src',
  filename: 'worker.ts',
  injectRegister: null, // main.ts registers it, once the first screen is there
  injectManifest: { globPatterns: ['index.html'] },
  manifest: false, // static/manifest.webmanifest
})

export default defineConfig({
  publicDir: 'static',
  resolve: { alias: { '@': src } },
  plugins: [
    vue({ template: { transformAssetUrls } }),
    vuetify({ autoImport: true }),
    kitBreakpoints(),
    kitFields(),
    kitRoles(),
    kitTheme(),
    usedIcons(src),
    usedStyles(src),
    preloadChunks('frame', 'desk', 'beside', 'geist-latin-wght-normal', 'geist-latin-ext-wght-normal'),
    nameTexts('sk', 'cs', 'en', 'pl'),
    compileAhead('start', 'frame', 'desk', 'beside'),
    buildVersion(),
    licences(),
    installable,
  ],
  build: {
    rolldownOptions: {
      output: {
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: [
            {
              name: areaChunks(
                `${src}/areas.ts`,
                firstChunks({
                  start: [`${src}/main.ts`],
                  frame: [`${src}/layouts/ApplicationLayout.vue`],
                  desk: [`${src}/checkin/dashboard/DashboardPage.vue`],
                  // What comes right behind the first screen, so that it isn't fetched in ninety pieces.
                  beside: [
                    `${src}/access/lockers/LockersEvidence.vue`,
                    `${src}/pos/open-accounts/OpenedReceiptsWrapper.vue`,
                    `${src}/checkin/offline/OfflineChangesCard.vue`,
                    `${src}/checkin/dashboard/QuickAccess.vue`,
                    `${src}/checkin/dashboard/StaffAppNotice.vue`,
                    `${src}/gym-administration/IncompleteGymSettings.vue`,
                  ],
                  login: [`${src}/account/LoginPage.vue`],
                  rail: [
                    `${src}/checkin/in-gym/InGymClientsMenu.vue`,
                    `${src}/access/lockers/LockersMenu.vue`,
                    `${src}/shell/navigation/NotesNavigationPartial.vue`,
                    `${src}/checkin/visitors/VisitorMenu.vue`,
                    `${src}/access/benefit-cards/MultisportMenu.vue`,
                    `${src}/access/benefit-cards/UpBalanseaMenu.vue`,
                    `${src}/access/DoorsMenu.vue`,
                    `${src}/pos/terminals/DotypayNavigationStatus.vue`,
                  ],
                }),
              ),
            },
          ],
        },
      },
    },
  },
  // Bundled ahead, as the development server does with libraries, the kit would miss what the plugins above change in it.
  optimizeDeps: { exclude: ['vuetify'] },
  test: {
    environment: 'happy-dom',
    environmentOptions: {
      happyDOM: {
        url: 'http://localhost:3000/',
        // All tests share a page: no link or download of one leads the others away.
        settings: { navigation: { disableMainFrameNavigation: true, disableFallbackToSetURL: true } },
      },
    },
    include: ['{src,service,vite}/**/*.test.ts'],
    isolate: false, // 17 s instead of 57 s for 100 files; tests/setup.ts resets what they share
    setupFiles: ['tests/setup.ts'],
    testTimeout: 30_000, // a busy machine
    server: { deps: { inline: ['vuetify'] } },
  },
})
