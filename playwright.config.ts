import { existsSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { defineConfig } from '@playwright/test'

/** The browser without its own windows needs half the processor. */
const browsers = ['/usr/bin/chromium-headless-shell', '/usr/bin/chromium']

export default defineConfig({
  testDir: 'tests',
  testMatch: '*.journey.ts',
  fullyParallel: true,
  workers: Math.max(1, availableParallelism() - 1),
  // A busy machine takes several times as long. Nobody waits for these when all is well.
  timeout: 120_000,
  expect: { timeout: 30_000 },
  forbidOnly: Boolean(process.env.CI),
  reporter: 'list',
  use: {
    launchOptions: {
      executablePath: process.env.CHROMIUM ?? browsers.find((path) => existsSync(path)),
      args: ['--disable-gpu'],
    },
    viewport: { width: 1440, height: 900 },
    locale: 'en-GB',
    serviceWorkers: 'block', // requests that pass one can't be held back, so only journeys without a network allow it
    trace: process.env.TRACE ? 'retain-on-failure' : 'off', // it doubles the time
  },
})
