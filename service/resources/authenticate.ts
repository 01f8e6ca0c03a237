import { done, publicCall, refuse, takes, type Routes } from '../calls'
import { perService } from '../state'

/** Reset tokens by e-mail address. */
const resets = perService(() => new Map<string, string>())

export default {
  'POST api/v2/validate': publicCall(
    takes('email password', ({ service, body }) => {
      const person = service.people.find(({ email, username }) => [email, username].includes(body.email))
      return person?.password === body.password ? {} : refuse({ password: ['The password is wrong.'] })
    }),
  ),

  'POST api/v2/password/reset': publicCall(
    takes('email locale', ({ service, headers, body }) => {
      if (service.people.some(({ email }) => email === body.email)) {
        const token = crypto.randomUUID()
        resets(service).set(body.email, token)
        const query = new URLSearchParams({ token, email: body.email })
        service.mails.push(`${headers.get('Origin') ?? service.url}/login?${query}`)
      }
      return done('Sent')
    }),
  ),

  'POST api/v1/password/token/reset': publicCall(
    takes('email token password', ({ service, body }) => {
      const person = service.people.find(({ email }) => email === body.email)
      if (!person || resets(service).get(body.email) !== body.token)
        return refuse({ token: ['This link is no longer valid.'] })
      if (body.password.length < 6) return refuse({ password: ['The password must have at least 6 characters.'] })
      person.password = body.password
      resets(service).delete(body.email)
      return done()
    }),
  ),
} satisfies Routes
