import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

export const run = (command, ...words) => {
  const { status } = spawnSync(command, words, { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  run('npm', 'ci', '--no-fund', '--no-audit')
}

const browsers = ['chromium-headless-shell', 'chromium']

/** Finds the browser for the journeys. On Debian, a missing one is installed if root runs this. */
export function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const find = () => spawnSync('which', browsers, { encoding: 'utf8' }).stdout?.trim().split('\n')[0]
  if (find()) return find()
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit', env })
    execFileSync('apt-get', ['install', '-y', '-qq', browsers[0]], { stdio: ['ignore', 'ignore', 'inherit'], env })
    if (find()) return find()
  }
  console.error(
    'The browser journeys need the package "chromium-headless-shell" or "chromium" (or CHROMIUM=/path/to/a/chromium).',
  )
  process.exit(1)
}
