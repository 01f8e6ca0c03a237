/*
 * Starts an HTTP server on the local machine that answers the client's calls from data in memory
 * and can also serve the built client. A request first passes the CORS headers, the cache rule and
 * the faults that a caller has set with `fail`. Session endpoints are handled right here; the
 * calls of the resources go through `answer`, which checks sign-in, CSRF token and rights before
 * it runs the route's handler. Handlers share the one `service` object, and a `Refusal` thrown on
 * the way becomes the answer in `onError`. The order in which middleware and routes are registered
 * matters.
 */
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { serve, type HttpBindings } from '@hono/node-server'
import { Hono, type Context } from 'hono'
import { cors } from 'hono/cors'
import { checkKeys, Refusal, type Answer, type Route, type Service } from './calls'
import { createGyms } from './demo/gyms'
import { createPeople } from './demo/people'
import { createFiles } from './files'
import { accountOf } from './people'
import { calls } from './resources'
import { createSessions } from './sessions'
import { createSockets } from './sockets'
import { restartIds } from './time'

export type { Service }

type App = Hono<{ Bindings: HttpBindings }>
type Fault = { path: string; answer: Answer; body?: object }

interface Options {
  port?: number
  /** The folder of a built client to serve from the same address. */
  client?: string
  /** Compresses the client's files as a web server does, which keeps the processor busy for seconds. */
  packs?: boolean
  /** The origin of a client that is served from elsewhere, or a function that recognises it. */
  clientOrigin?: string | ((origin: string) => string | null)
}

/** "/logout" is the client's own page, and with POST the service's. */
const isApi = (path: string) => /^\/(api|sanctum|broadcasting)(\/|$)/.test(path)

/** How many services run in this process. Ids start anew only if no other runs, which would give the same ids twice. */
let running = 0

/** A stand-in for the service, with a demo gym in memory. Each one has its own. */
export async function createService({ port = 0, client, packs = false, clientOrigin }: Options = {}) {
  // The old value is tested: only a service that starts while none is running finds 0 and restarts
  // the ids.
  if (!running++) restartIds()
  const people = createPeople()
  const gyms = createGyms()
  const sessions = createSessions(people)
  const sockets = createSockets()
  const faults: Fault[] = []
  const requests: Service['requests'] = []

  const service: Service = {
    people,
    gyms,
    sessions,
    sockets,
    requests,
    mails: [],
    // The latest fault goes to the front and the first match is used, so it overrides older ones
    // for the same path. The returned function takes it back.
    fail(path, answer, body) {
      const fault = { path, answer, body }
      faults.unshift(fault)
      return () => void faults.splice(faults.indexOf(fault), 1)
    },
    // The test looks at the session and not just at the person, as somebody with accounts in two
    // gyms may use a different one on each device.
    pushToGym(gymId, kind, fields) {
      for (const person of people)
        sockets.push(person.id, kind, fields, (session) => accountOf({ person, session }).gymId === gymId)
    },
    url: '',
    // Replaced below, like `url`, once the server listens.
    close: async () => {},
  }

  const app: App = new Hono()

  // Comes before the faults, so that a client from another origin can read their answers too and
  // its preflight requests aren't caught by them. Browsers hide `Content-Disposition` and `Date`
  // from scripts of another origin unless they are exposed.
  if (clientOrigin)
    app.use(
      cors({ origin: clientOrigin, credentials: true, exposeHeaders: ['Content-Disposition', 'Date'], maxAge: 600 }),
    )
  // Set after `next`, when the answer exists, so it also replaces the long `max-age` of a "page"
  // fault on an API path.
  app.use(async (context, next) => {
    await next()
    if (isApi(context.req.path)) context.header('Cache-Control', 'no-store')
  })
  app.use(async (context, next) => {
    const { path } = context.req
    // A part with a leading slash has to begin the path and can hit the client's files as well.
    // Without one it may stand anywhere, but only in API paths: "user" matches
    // "/api/v2/user/profile" and not "/user.js".
    const fault = faults.find(({ path: part }) =>
      part.startsWith('/') ? path.startsWith(part) : isApi(path) && path.includes(part),
    )
    if (!fault) return next()
    // This promise never settles, so the request stays open until the client gives up or the
    // service closes.
    if (fault.answer === 'waiting') return new Promise<never>(() => {})
    if (fault.answer === 'page') return context.html('<!doctype html>', 200, { 'Cache-Control': 'max-age=31536000' })
    if (fault.answer !== 'silence') return context.json(fault.body ?? {}, fault.answer as 500)
    // Cuts the connection without any answer. The returned constant tells the Node adapter not to
    // write a response of its own.
    context.env.outgoing.destroy()
    return RESPONSE_ALREADY_SENT
  })

  async function bodyOf(context: Context) {
    const type = context.req.header('Content-Type') ?? ''
    // Read as text first, because `JSON.parse` throws on an empty body; such a body becomes
    // undefined.
    if (type.includes('json')) return (await context.req.text().then((text) => text && JSON.parse(text))) || undefined
    // With `all`, a form field that is sent several times becomes an array instead of keeping only
    // its last value.
    return type ? context.req.parseBody({ all: true }) : undefined
  }

  async function answer(context: Context, route: Route) {
    const { method, path } = context.req
    const body = await bodyOf(context)
    // Recorded before the checks, so refused calls are listed as well. Those stopped by a fault,
    // and the session endpoints below, never get here.
    requests.push({ method, path: path + new URL(context.req.url).search, body, headers: context.req.raw.headers })

    const person = sessions.person(context)
    if (!route.isPublic && !person) return context.json({ message: 'Unauthenticated.' }, 401)
    // Reading calls and public routes need no CSRF token. The cast is there because Hono's types
    // don't know status 419.
    if (method !== 'GET' && !route.isPublic && !sessions.isTrusted(context))
      return context.json({ message: 'CSRF token mismatch.' }, 419 as 400)

    // On a public route nobody may be signed in. The `!` here and on `person` and `gym` below only
    // quiets the type check, so handlers of public routes have to expect undefined.
    const session = sessions.find(context)!
    const account = person && accountOf({ person, session })
    // What counts is the account in use: an operator who has switched to a gym's account is
    // refused here.
    if (path.startsWith('/api/v2/admin/') && account?.type !== 'admin')
      return context.json({ message: 'This action is unauthorized.' }, 403)

    // Checked last, so that a caller without sign-in or rights gets 401, 419 or 403 and not a
    // complaint about the body.
    checkKeys(body, route.keys)
    const result = await route.handle({
      service,
      session,
      person: person!,
      gym: gyms.find(({ id }) => id === account?.gymId)!,
      params: context.req.param(),
      query: new URL(context.req.url).searchParams,
      headers: context.req.raw.headers,
      body,
    })
    // A handler that builds its own `Response` has it passed on as it is. Otherwise undefined
    // becomes an empty 204, and other results are sent as JSON.
    if (result instanceof Response) return result
    return result === undefined ? context.body(null, 204) : context.json(result as object)
  }

  // ---- The session's own endpoints ----

  app.get('/sanctum/csrf-cookie', (context) => {
    sessions.greet(context)
    return context.body(null, 204)
  })

  app.post('/api/v2/login', async (context) => {
    const { email, password, mobile_based } = await context.req.json()
    // A browser has to fetch its cookies from "/sanctum/csrf-cookie" first. Apps skip this check
    // and get a bearer token instead of a session cookie.
    if (!mobile_based && !sessions.isTrusted(context))
      return context.json({ message: 'CSRF token mismatch.' }, 419 as 400)
    const person = people.find((one) => [one.email, one.username].includes(email) && one.password === password)
    if (!person) return context.json({ errors: { email: ['These credentials do not match our records.'] } }, 422)
    if (mobile_based) return context.json({ token: sessions.createToken(person) })
    sessions.signIn(context, person)
    return context.json({})
  })

  app.post('/logout', (context) => {
    if (!sessions.isTrusted(context)) return context.json({ message: 'CSRF token mismatch.' }, 419 as 400)
    sessions.signOut(context)
    return context.body(null, 204)
  })

  /** A link, not a request of the client: it leads back to where the client is served from. */
  app.get('/impersonate/stop', (context) => {
    sessions.stopImpersonating(context)
    // Resolving "/" against the referring page keeps only its origin, so a client served from
    // elsewhere is led back to its own start page. Without a `Referer` it is this server's.
    return context.redirect(new URL('/', context.req.header('Referer') ?? context.req.url).href)
  })

  const authorise = async (context: Context) => {
    if (!sessions.isTrusted(context)) return context.json({ message: 'CSRF token mismatch.' }, 419 as 400)
    const form = await context.req.parseBody()
    // `&&` stops here if nobody is signed in, so `find` below does have a session.
    const permission =
      sessions.person(context) &&
      sockets.authorise(sessions.find(context)!, String(form.socket_id), String(form.channel_name))
    return permission ? context.json(permission) : context.json({ message: 'This action is unauthorized.' }, 403)
  }
  app.post('/broadcasting/auth', authorise)
  app.post('/api/broadcasting/auth', authorise)

  // ---- The resources ----

  for (const [method, path, route] of calls) app.on(method, `/${path}`, (context) => answer(context, route))

  const files = client ? createFiles(client, packs) : undefined
  // Has to stay behind the routes above, since Hono tries handlers in the order of registration
  // and this one matches everything. An unknown API call gets a 500 and a line in the log rather
  // than the client's page.
  app.all('*', (context) => {
    const { method, path } = context.req
    if (files && method === 'GET' && !isApi(path)) return files(path)
    console.error(`The stand-in has no answer to ${method} ${path}`)
    return context.json({ message: `The stand-in has no answer to ${method} ${path}` }, 500)
  })

  app.onError((error, context) => {
    const { method, path } = context.req
    // Handlers and their helpers throw a `Refusal` to end a call from any depth. Of these only
    // status 400 is logged; other errors are logged and answered with 500.
    if (error instanceof Refusal) {
      if (error.status === 400) console.error(`${method} ${path}: ${JSON.stringify(error.body)}`)
      return context.json(error.body, error.status as 422)
    }
    console.error(`${method} ${path}`, error)
    return context.json({ message: String(error) }, 500)
  })

  // Settles once the server listens, or rejects if it can't, for instance because the port is
  // taken.
  const server = await new Promise<Server>((resolve, reject) => {
    const started = serve({ fetch: app.fetch, port, hostname: '127.0.0.1' }, () => resolve(started as Server))
    started.on('error', reject)
  })
  sockets.attach(server)
  // Read from the server, because with port 0 the system picks a free one.
  service.url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  service.close = () =>
    new Promise((resolve) => {
      // Lets the next service restart the ids if this was the last one running.
      running--
      sockets.drop()
      server.close(() => resolve())
      // `close` alone waits for open connections, and those that are kept alive or held by a
      // "waiting" fault could delay it without end.
      server.closeAllConnections()
    })
  return service
}
