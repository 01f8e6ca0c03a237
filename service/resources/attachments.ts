import { done, refuse, takes, type Call, type Routes } from '../calls'
import type { Gym } from '../demo/gyms'
import { perGym } from '../demo/state'
import { at, newId, now } from '../demo/time'
import { file, find, remove } from '../lists'
import { photos } from './gyms'

interface Share {
  id: number
  name: string
  description: string | null
  requires_signature: boolean
  type: 'clients' | 'category' | 'public'
  shareable_id: number | null
  signatures: { client_id: number; created_at: string }[]
}

interface Attachment {
  id: number
  uuid: string
  name: string
  created_at: string
  content: Uint8Array<ArrayBuffer>
  media: string
  /** "shareable" is a document; the pictures belong to a promotion, an event or the kiosk. */
  type: string
  attachable_id: number | null
  shareables: Share[]
}

/** In kilobytes. */
const ROOM = 100_000
const encode = (text: string) => new TextEncoder().encode(text)

/** Every file that staff have uploaded. */
export const attachments = perGym(({ id: gymId, clients, categories }): Attachment[] => {
  const document = (position: number, name: string, text: string, shareables: Share[]) => ({
    id: gymId * 100 + position,
    uuid: `document-${gymId}-${position}`,
    name,
    created_at: at(-30, '09:15'),
    content: encode(text),
    media: 'text/plain',
    type: 'shareable',
    attachable_id: null,
    shareables,
  })
  const share = (id: number, name: string, type: Share['type'], shareable_id: number | null, isSigned = false) => ({
    id: gymId * 100 + id,
    name,
    description: isSigned ? 'Please read and sign.' : null,
    type,
    shareable_id,
    requires_signature: isSigned,
    signatures: isSigned
      ? clients.slice(4, 7).map(({ id }, index) => ({ client_id: id, created_at: at(-index, '12:40') }))
      : [],
  })
  return [
    document(1, 'Contract.txt', 'The member keeps the house rules.\n'.repeat(9000), [
      share(11, 'Membership contract', 'clients', null, true),
      share(12, 'Terms for students', 'category', categories[1]!.id),
    ]),
    document(2, 'Opening hours.txt', 'Monday to Friday 6 to 22\n', [share(13, 'Opening hours', 'public', null)]),
    document(3, 'Training plan.txt', 'Squat 5 x 5\n', [share(14, 'Your plan', 'clients', clients[1]!.id)]),
    document(4, 'Draft of the price list for the next season, not approved yet.txt', 'Annual 349\n', []),
  ]
})

const classes = { clients: 'Kavoro\\Client', category: 'Kavoro\\Category', public: 'Kavoro\\Gym' }

function shareRecord(gym: Gym, { type, ...share }: Share) {
  const clientOf = (id: number | null) => {
    const client = gym.clients.find((one) => one.id === id)
    return client && { id: client.id, user: { name: client.user.name } }
  }
  return {
    ...share,
    shareable_type: classes[type],
    shareable:
      (type === 'clients'
        ? clientOf(share.shareable_id)
        : gym.categories.find(({ id }) => id === share.shareable_id)) ?? null,
    signatures: share.signatures.map((signature) => ({ ...signature, client: clientOf(signature.client_id) ?? null })),
  }
}

async function store({ gym, body }: Call) {
  const files: File[] = [body['attachments[]']].flat().filter((one) => one instanceof File)
  if (!files.length) refuse({ attachments: ['Choose a file.'] })
  const used = attachments(gym).reduce((sum, { content }) => sum + content.length, 0)
  if (used + files.reduce((sum, { size }) => sum + size, 0) > ROOM * 1000)
    refuse({ attachments: ['There is no room left for these files.'] })
  for (const one of files) {
    const id = newId()
    const uuid = crypto.randomUUID()
    const { type = 'shareable', attachable_id } = body
    const content = new Uint8Array(await one.arrayBuffer())
    attachments(gym).push({
      id,
      uuid,
      name: one.name,
      created_at: now(),
      content,
      media: one.type,
      type,
      attachable_id: Number(attachable_id) || null,
      shareables: [],
    })
    if (type === 'presentation_photos')
      photos(gym).push({ id, uuid, public_path: `data:${one.type};base64,${Buffer.from(content).toString('base64')}` })
  }
  return done('Uploaded')
}

export default {
  'GET api/v2/manager/attachments/:type': ({ gym, params }) => {
    const list = attachments(gym).filter(({ type }) => type === params.type)
    return {
      attachments: list.map(({ id, uuid, name, created_at, content, shareables }) => ({
        id,
        uuid,
        name,
        created_at,
        size: content.length,
        shareables: shareables.map((share) => shareRecord(gym, share)),
      })),
      max_upload_size: ROOM,
      total_size: list.reduce((sum, { content }) => sum + content.length, 0) / 1_000_000,
    }
  },

  'POST api/v2/manager/attachments': takes('attachments[] type? attachable_id?', store),

  'POST api/v2/manager/attachments/:id/share': takes(
    'type shareable_id name! description requires_signature',
    ({ gym, params, body }) => {
      const { type, name, description, requires_signature } = body
      const shareable_id = type === 'public' ? null : Number(body.shareable_id) || null
      if (!(type in classes)) refuse({ type: ['Choose with whom to share.'] })
      if (type === 'category') find(gym.categories, shareable_id ?? 0)
      if (type === 'clients' && shareable_id) find(gym.clients, shareable_id)
      find(attachments(gym), params.id!).shareables.push({
        id: newId(),
        type,
        shareable_id,
        name,
        description: description || null,
        signatures: [],
        requires_signature: type !== 'public' && Boolean(requires_signature),
      })
      return done('Shared')
    },
  ),

  'DELETE api/v2/manager/attachments/shareables/:id': ({ gym, params }) => {
    const shares = attachments(gym).map(({ shareables }) => shareables)
    remove(shares.find((list) => list.some(({ id }) => id === Number(params.id))) ?? [], params.id!)
    return done('Deleted')
  },

  'GET api/v2/manager/attachments/:uuid/download': ({ gym, params }) => {
    const attachment = attachments(gym).find(({ uuid }) => uuid === params.uuid)
    if (!attachment) return refuse({ id: ['This file no longer exists.'] }, 404)
    return file(attachment.name, attachment.content, attachment.media || 'application/octet-stream')
  },

  'DELETE api/v2/manager/attachments/:id': ({ gym, params }) => {
    const isPhoto = photos(gym).some(({ id }) => id === Number(params.id))
    const isUploaded = attachments(gym).some(({ id }) => id === Number(params.id))
    if (isPhoto) remove(photos(gym), params.id!)
    if (isUploaded || !isPhoto) remove(attachments(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
