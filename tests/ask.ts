import type { Service } from '../service/server'

/** Calls a service as one of its people, with a short path: `const ask = askAs(service)`, `ask('GET user')`. */
export function askAs(service: Service, personIndex = 0) {
  const Authorization = `Bearer ${service.sessions.createToken(service.people[personIndex]!)}`
  return async (call: string, body?: object) => {
    const [method, path] = call.split(' ') as [string, string]
    const headers = { Authorization, ...(body && { 'Content-Type': 'application/json' }) }
    const url = new URL(path, `${service.url}/api/v2/`)
    const response = await fetch(url, { method, headers, body: JSON.stringify(body), redirect: 'manual' })
    const location = response.headers.get('Location') ?? undefined
    return { status: response.status, location, ...(await response.json().catch(() => ({}))) }
  }
}
