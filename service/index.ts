import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import { createService } from './server'

/** Starts the stand-in by hand: with the built client, and for one that the development server serves. */
const port = Number(process.env.PORT ?? 4000)
const folder = process.env.CLIENT ?? 'dist'
const client = existsSync(`${folder}/index.html`) ? folder : undefined
/** Whatever port the development server has found free. */
const isDevelopmentServer = (origin: string) => (/^http:\/\/localhost:\d+$/.test(origin) ? origin : null)
const service = await createService({
  port,
  client,
  packs: true,
  clientOrigin: process.env.CLIENT_ORIGIN ?? isDevelopmentServer,
}).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`Port ${port} is taken, perhaps by an earlier start. PORT=${port + 1} chooses another one.`)
  process.exit(1)
})

/** Whoever changes the stand-in stays signed in when it restarts. */
const signIns = 'node_modules/.cache/sign-ins.json'
if (existsSync(signIns)) service.sessions.restore(readFileSync(signIns, 'utf8'))
for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.on(signal, () => {
    mkdirSync(dirname(signIns), { recursive: true })
    writeFileSync(signIns, service.sessions.save())
    process.exit()
  })

console.log(`
KAVORO with its demo gym: http://localhost:${port}

Sign in with the password "${service.people[0]!.password}" as
${service.people.map(({ email, accounts }) => `  ${accounts[0]!.type.replace('admin', 'operator').padEnd(9)} ${email}`).join('\n')}
`)

// There is no e-mail here: the links go to whoever started the service.
service.mails.push = (...links) => (console.log('E-mailed:', ...links), links.length)
