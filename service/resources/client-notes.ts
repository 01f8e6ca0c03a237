import { notesOf } from '../demo/client-notes'
import { plainList } from '../lists'
import { now } from '../time'

export default plainList({
  path: 'api/v2/manager/clients/:client/notes',
  key: 'notes',
  rows: (gym, { client }) => notesOf(gym, Number(client)),
  keys: 'body!',
  read: ({ body }) => ({ body, updated_at: now() }),
})
