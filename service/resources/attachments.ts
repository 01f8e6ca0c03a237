import { done, onlyWith, refuse, takes, type Call, type Routes } from '../calls'
import { attachments, type Share } from '../demo/attachments'
import type { Gym } from '../gyms'
import { file, find, remove } from '../lists'
import { newId, now } from '../time'

/** The size of all files together that a gym may upload, in kilobytes. */
const ROOM = 100_000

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
    const { type = 'shareable', attachable_id } = body
    attachments(gym).push({
      id: newId(),
      uuid: crypto.randomUUID(),
      name: one.name,
      created_at: now(),
      content: new Uint8Array(await one.arrayBuffer()),
      media: one.type,
      type,
      attachable_id: Number(attachable_id) || null,
      shareables: [],
    })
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

  ...onlyWith('can_add_and_share_documents', null, {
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
  }),

  'GET api/v2/manager/attachments/:uuid/download': ({ gym, params }) => {
    const attachment = attachments(gym).find(({ uuid }) => uuid === params.uuid)
    if (!attachment) return refuse({ id: ['This file no longer exists.'] }, 404)
    return file(attachment.name, attachment.content, attachment.media || 'application/octet-stream')
  },

  'DELETE api/v2/manager/attachments/:id': ({ gym, params }) => {
    remove(attachments(gym), params.id!)
    return done('Deleted')
  },
} satisfies Routes
