import { installPackages, run } from './setup.mjs'

installPackages()
run('npx', 'vite', 'build', '--logLevel', 'error')
run('npx', 'tsx', 'service/index.ts')
