import { gymsOf } from '../../back-office'
import { done, takes, type Call, type Routes } from '../../calls'
import { marksOf } from '../../demo/back-office'
import { notificationsOf } from '../../demo/notifications'
import { newId, now } from '../../time'

const PATH = 'api/v2/admin/messages'

/** The gyms that use a language, or all gyms if none was chosen. */
const gymsIn = ({ service, body: { locale } }: Call) =>
  gymsOf(service).filter((gym) => !marksOf(gym).deleted_at && (!locale || gym.locale === locale))

/** Who gets an e-mail to clients. A test goes only to the operator. */
function addressesOf(call: Call): string[] {
  const clients = gymsIn(call).flatMap((gym) => gym.clients)
  if (call.body.type === 'test') return [call.person.email!]
  return clients.flatMap(({ user }) => (user.email && user.email_permission ? user.email : []))
}

const mail = ({ service, body }: Call, addresses: string[]) =>
  void service.mails.push(
    ...addresses.map((address) => `mailto:${address}?${new URLSearchParams({ subject: body.subject })}`),
  )

export default {
  [`POST ${PATH}`]: takes('subject! text! locale attachments[]?', (call) => {
    const { service, body } = call
    const gyms = gymsIn(call)
    for (const gym of gyms)
      for (const person of service.people) {
        if (!person.accounts.some(({ gymId, type }) => gymId === gym.id && type === 'owner')) continue
        notificationsOf({ gym, person }).unshift({
          id: newId(),
          title: body.subject,
          body: body.text.replace(/<[^>]*>/g, ' ').trim(),
          isRead: false,
          class: 'mdi-message-reply-text',
          color: null,
          link: null,
          created_at: now(),
        })
        if (person.email) mail(call, [person.email])
      }
    return done(`Gyms: ${gyms.length}`)
  }),

  /** The stand-in reaches no phones, so the message is listed among the e-mails. */
  [`POST ${PATH}/push`]: takes('subject! text! locale', (call) => {
    const members = gymsIn(call).flatMap(({ clients }) => clients.filter(({ signed_via_app }) => signed_via_app))
    call.service.mails.push(`push to ${members.length} phones: ${call.body.subject}`)
    return done(`Phones: ${members.length}`)
  }),

  [`POST ${PATH}/client-emails/check`]: takes('subject! text! locale type', (call) => ({
    users_count: addressesOf(call).length,
  })),

  [`POST ${PATH}/client-emails`]: takes('subject! text! locale type', (call) => {
    const addresses = addressesOf(call)
    mail(call, addresses)
    return done(`Recipients: ${addresses.length}`)
  }),
} satisfies Routes
