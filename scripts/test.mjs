import { findBrowser, installPackages, run } from './setup.mjs'

installPackages()
process.env.CHROMIUM = findBrowser()

run('npx', 'vue-tsc', '-b')
run('npx', 'eslint', '.')
run('npx', 'prettier', '--check', '--log-level', 'warn', '.')
run('npx', 'vitest', 'run')
run('npx', 'vite', 'build', '--logLevel', 'warn')
run('npx', 'playwright', 'test')
