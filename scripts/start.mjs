import { installPackages, run } from './setup.mjs'

installPackages()
run('npx', 'vite', 'build', '--logLevel', 'warn')
run('npx', 'tsx', 'service/index.ts')
