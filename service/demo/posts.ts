import { pictures } from '../attachments'
import { perGym } from '../state'
import { minutesAgo, newId, pick, random } from '../time'

interface Comment {
  id: number
  user_id: number
  text: string
  created_at: string
}

export interface Post {
  id: number
  user_id: number
  anonymous: boolean
  public: boolean
  type: string
  text: string
  attachments: { public_path: string }[]
  likes: number[]
  /** The newest first. */
  comments: Comment[]
  reports: { user_id: number; created_at: string; reason: string }[]
  created_at: string
}

const texts: [type: string, text: string][] = [
  ['story', '<p>Half a year ago I could not do a single pull-up. <strong>Today it was eight!</strong> 💪</p>'],
  ['question', '<p>Does anybody know whether the sauna is open on the 1st?</p>'],
  ['client-post', '<p>Great spinning class tonight, thank you Tomáš!</p>'],
  ['improvement', '<p>A second bench for the heavy dumbbells would help a lot after five o’clock.</p>'],
  ['gym-news', '<p>The new rowing machines have arrived. Come and try them, Simona shows you how.</p>'],
  [
    'story',
    '<p>After my knee surgery I was afraid to come back. I started with ten minutes on the bike, then fifteen, then the leg press without any weight.</p><p>It took four months, three of them boring. If you are in the same place: go slowly, ask the trainers, and write down what you did. On the bad days you will want to read it.</p>',
  ],
  ['others', '<p>Found a blue bottle at the squat rack. It is at the reception.</p>'],
]
const answers = ['Congratulations!', 'Same here.', 'I would like to know that, too.', 'See you on Wednesday 🙂']

/** What members write in the app's feed. */
export const posts = perGym((gym): Post[] => {
  const photos = pictures(gym, 'presentation_photos')
  const userId = (seed: number) => pick(gym.clients, seed).user.id
  const times = <Item>(count: number, create: (index: number) => Item) =>
    Array.from({ length: count }, (_, i) => create(i))
  return times(22, (index) => {
    const [type, text] = texts[index % texts.length]!
    const minutes = 40 + index * index * 55
    return {
      id: gym.id * 1000 + index,
      user_id: userId(index),
      anonymous: index % 9 === 3,
      public: index % 10 !== 3,
      type,
      text,
      created_at: minutesAgo(minutes),
      attachments: index % 4 === 0 ? [{ public_path: pick(photos, index).public_path }] : [],
      likes: [...new Set(times(Math.floor(random(index) * 14), (like) => userId(index * 20 + like)))],
      comments: times(index === 2 ? 19 : Math.floor(random(index + 50) * 5), (comment) => ({
        id: newId(),
        user_id: userId(index * 30 + comment),
        text: pick(answers, index + comment),
        created_at: minutesAgo(minutes - 30 - comment),
      })),
      reports: times({ 6: 3, 11: 1 }[index] ?? 0, (report) => ({
        user_id: userId(index * 40 + report),
        created_at: minutesAgo(minutes - 20),
        reason: report ? 'Spam' : 'This is rude to the staff and has nothing to do with training.',
      })),
    }
  })
})
