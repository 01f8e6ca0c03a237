import { readdirSync } from 'node:fs'
import type { Route, Routes } from '../calls'

/** "clients/all" is tried before "clients/:id", wherever the two stand. */
const order = (call: string) => call.replace(/:[^/]+/g, '\uffff')

async function load(): Promise<[method: string, path: string, route: Route][]> {
  const files = readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' }).filter(
    (file) => file.endsWith('.ts') && file !== 'index.ts',
  )
  const resources: { default: Routes }[] = await Promise.all(files.map((file) => import(`./${file}`)))
  return resources
    .flatMap(({ default: routes }) => Object.entries(routes))
    .sort(([a], [b]) => (order(a) < order(b) ? -1 : 1))
    .map(([call, route]) => {
      const [method, path] = call.split(' ') as [string, string]
      return [method, path, typeof route === 'function' ? { handle: route } : route]
    })
}

/** Every call of the service; each file beside this one and in its folders holds a resource's. */
export const calls = await load()
