import { done, onlyWith, refuse, takes, type Call, type Routes } from '../calls'
import type { Client } from '../clients'
import { events } from '../demo/timetable'
import { file, find } from '../lists'
import { perGym } from '../state'
import { at, newId, now } from '../time'
import { isValid } from '../visits'

interface Recipient {
  email: string | null
  phone_number: string | null
}

interface Message {
  id: number
  title: string | null
  text: string
  type: string
  send_type: string
  total_price_for_sms_cents: number
  attachments: { id: number; name: string }[]
  message_recipients: Recipient[]
  created_at: string
}

const PATH = 'api/v2/owner/communication'
const AUDIENCE = 'text type send_type connectable_id? connectable_type? clients[]? categories[]? csv_emails_file?'
const SMS_CENTS = 6

/** The files that went with messages, by the attachment's id. */
const files = perGym(
  () => new Map([[1, new File(['Monday 18:00 Spinning\nTuesday 19:15 Evening yoga\n'], 'Winter classes.txt')]]),
)

const messages = perGym(({ clients }): Message[] => {
  const rows: [title: string | null, text: string, type: string, fields?: Partial<Message>][] = [
    [
      'Winter classes',
      '<p>Dear members,</p><p>our <strong>winter timetable</strong> starts on Monday. It is attached.</p>',
      'all_clients',
      { attachments: [{ id: 1, name: 'Winter classes.txt' }] },
    ],
    [null, '<p>The sauna is closed today.</p>', 'all_clients', { send_type: 'sms', total_price_for_sms_cents: 612 }],
    ['We miss you', '<p>Come back this month and pay 20 % less.</p>', 'clients_with_inactive_ticket'],
    [
      'Your personal plan',
      '<p>The plans are at the reception.</p>',
      'selected_clients',
      {
        send_type: 'email_sms',
        total_price_for_sms_cents: 18,
        message_recipients: clients.slice(3, 6).map(recipientOf),
      },
    ],
    ['Tonight at 19:15', '<p>Please bring your own mat.</p>', 'clients_signed_in_to_an_event'],
    ['Opening of our second gym in Prešov: come and see it on Saturday', '<p>Free entry.</p>', 'clients_from_csv'],
    ['Student discount', '<p>From now on 32 € a month.</p>', 'selected_categories'],
  ]
  const list = rows.map(([title, text, type, fields], index) => ({
    id: index + 1,
    title,
    text,
    type,
    send_type: 'email',
    total_price_for_sms_cents: 0,
    attachments: [],
    message_recipients: [],
    created_at: at(-2 - index * index * 3, '10:30'),
    ...fields,
  }))
  // Messages that were sent before mid-December 2023 can't be shown.
  return [...list, { ...list[0]!, id: 8, title: 'Happy birthday to us', created_at: '2023-11-20 09:00:00' }]
})

function recipientOf({ user }: Client): Recipient {
  return { email: user.email, phone_number: user.phone }
}

/** Who a message goes to. */
async function recipientsOf({ gym, body }: Call): Promise<Recipient[]> {
  const ids = new Set((body['clients[]'] ?? []).map(Number))
  const categories = new Set((body['categories[]'] ?? []).map(Number))
  const clientsWho = (isMeant: (client: Client) => boolean) => gym.clients.filter(isMeant).map(recipientOf)
  switch (body.type) {
    case 'all_clients':
      return clientsWho(() => true)
    case 'clients_with_inactive_ticket':
      return clientsWho(({ tickets }) => !tickets.some(isValid))
    case 'selected_clients':
      return clientsWho(({ id }) => ids.has(id))
    case 'selected_categories':
      return clientsWho((client) => client.categories.some(({ id }) => categories.has(id)))
    case 'clients_signed_in_to_an_event':
      return find(events(gym), body.connectable_id).signIns.flatMap(({ client_id, non_client }) => {
        const client = gym.clients.find(({ id }) => id === client_id)
        return non_client ?? (client ? recipientOf(client) : [])
      })
    case 'clients_from_csv': {
      if (!(body.csv_emails_file instanceof File)) return refuse({ csv_emails_file: ['Choose a file.'] })
      const emails = (await body.csv_emails_file.text()).split(/[\s,;"]+/).filter((text: string) => text.includes('@'))
      return emails.map((email: string) => ({ email, phone_number: null }))
    }
    default:
      return refuse({ type: ['Choose the recipients.'] })
  }
}

async function preview(call: Call) {
  const { text, send_type } = call.body
  const recipients = await recipientsOf(call)
  const plain = text.replace(/<[^>]*>/g, '')
  if (!plain.trim()) refuse({ text: ['Write a text.'] })
  const emails = send_type === 'sms' ? 0 : recipients.filter(({ email }) => email).length
  const phones = send_type === 'email' ? 0 : recipients.filter(({ phone_number }) => phone_number).length
  if (!emails && !phones) refuse({ type: ['Nobody would get this message.'] })
  const single_sms_size = Math.ceil(plain.length / 153)
  const sms_count = phones * single_sms_size
  return { recipients_count: emails, sms_count, single_sms_size, sms_total_price: (sms_count * SMS_CENTS) / 100 }
}

export default {
  [`GET ${PATH}`]: ({ gym }) => ({ messages: messages(gym) }),

  [`GET ${PATH}/:id`]: ({ gym, params }) => ({ message: find(messages(gym), params.id!) }),

  ...onlyWith('can_communicate', null, {
    [`POST ${PATH}/preview`]: takes(AUDIENCE, preview),

    [`POST ${PATH}`]: takes(`${AUDIENCE} title attachments[]?`, async (call) => {
      const { title, text, type, send_type, 'attachments[]': attached = [] } = call.body
      if (send_type !== 'sms' && !title) refuse({ title: ['The subject is required.'] })
      const { sms_count } = await preview(call)
      const attachments = attached.map((attachment: File) => ({ id: newId(), name: attachment.name }))
      attached.forEach((attachment: File, index: number) => files(call.gym).set(attachments[index].id, attachment))
      messages(call.gym).unshift({
        id: newId(),
        title: title || null,
        text,
        type,
        send_type,
        attachments,
        created_at: now(),
        total_price_for_sms_cents: sms_count * SMS_CENTS,
        message_recipients: type === 'selected_clients' ? await recipientsOf(call) : [],
      })
      return done('Sent')
    }),
  }),

  [`GET ${PATH}/attachments/:id/download`]: async ({ gym, params }) => {
    const attachment = files(gym).get(Number(params.id))
    return attachment
      ? file(attachment.name, new Uint8Array(await attachment.arrayBuffer()), 'application/octet-stream')
      : refuse({ id: ['This file no longer exists.'] }, 404)
  },
} satisfies Routes
