import { perGym } from '../state'
import { at } from '../time'

export interface Share {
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

const encode = (text: string) => new TextEncoder().encode(text)

const photoOf = (color: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 16 9"><path fill="${color}" d="M0 0h16v9H0z"/><path fill="#fff" d="M3 4h10v1H3zM3 2.5h1v4H3zM12 2.5h1v4h-1z"/></svg>`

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
  const photo = (
    position: number,
    color: string,
    type = 'presentation_photos',
    attachable_id: number | null = null,
  ) => ({
    ...document(position, `photo ${position}.svg`, photoOf(color), []),
    media: 'image/svg+xml',
    type,
    attachable_id,
  })
  return [
    document(1, 'Contract.txt', 'The member keeps the house rules.\n'.repeat(9000), [
      share(11, 'Membership contract', 'clients', null, true),
      share(12, 'Terms for students', 'category', categories[1]!.id),
    ]),
    document(2, 'Opening hours.txt', 'Monday to Friday 6 to 22\n', [share(13, 'Opening hours', 'public', null)]),
    document(
      3,
      'Training plan.txt',
      'Squat 5 x 5\n',
      clients.slice(1, 2).map(({ id }) => share(14, 'Your plan', 'clients', id)),
    ),
    document(4, 'Draft of the price list for the next season, not approved yet.txt', 'Annual 349\n', []),
    photo(5, '#1C2A39'),
    photo(6, '#00695C'),
    photo(7, '#E0013F', 'event_promotion', 101),
    photo(8, '#6A1B9A', 'gym_promotion'),
  ]
})
