import type { Routes } from '../calls'
import { plainList } from '../lists'
import { perGym } from '../state'

const PATH = 'api/v2/owner/promotions'

const promotions = perGym(() => [
  {
    id: 1,
    type: 'default',
    title: 'Bring a friend in January',
    text: 'Your friend trains for free, and you get a week on top of your membership.',
    action_url: 'https://ironvole.example/friend',
  },
  { id: 2, type: 'default', title: 'New: Saturday bootcamp', text: 'Every Saturday at 10:30.', action_url: null },
  { id: 3, type: 'presentation', title: '-', text: 'Protein shakes 10 % off after your training', action_url: null },
  { id: 4, type: 'presentation', title: '-', text: 'Please put the weights back', action_url: null },
])

export default {
  ...plainList({ path: PATH, key: 'promotions', rows: promotions, keys: 'title text! action_url? type' }),
  [`GET ${PATH}`]: ({ gym, query }) => ({
    promotions: promotions(gym).filter(({ type }) => type === query.get('type')),
  }),
} satisfies Routes
