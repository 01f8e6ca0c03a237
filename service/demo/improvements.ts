import { perGym } from '../state'
import { at } from '../time'

export interface Improvement {
  id: number
  gym_id: number
  name: string
  text: string
  status: string
  public: number
  comments: { id: number; text: string; user_id: number; created_at: string }[]
  created_at: string
}

/** What each gym suggests to the service's operators: the first gym has open, planned and finished ones. */
export const improvements = perGym(({ id }): Improvement[] => {
  const row = (number: number, fields: Partial<Improvement>): Improvement => ({
    id: id * 100 + number,
    gym_id: id,
    name: '',
    text: '',
    status: 'unhandled',
    public: 0,
    comments: [],
    created_at: at(-7 * number, '11:20'),
    ...fields,
  })
  if (id !== 1)
    return [
      row(1, {
        name: 'Show the trainer’s photo beside a class',
        status: 'in_progress',
        public: 1,
        text: 'Members ask who leads the class.',
      }),
    ]
  return [
    row(1, {
      name: 'The list of clients forgets its filter',
      text: 'When I open a client and come back, all clients are listed again. With 900 members I have to choose the category and the membership every time, and at six in the evening there is a queue.',
      comments: [{ id: 11, text: 'It also happens on the tablet.', user_id: 2, created_at: at(-6, '08:15') }],
    }),
    row(3, {
      name: 'Gift vouchers',
      text: 'Sell a voucher and take it as payment.',
      status: 'long_term_idle',
      public: 1,
      comments: [
        {
          id: 12,
          text: 'We are thinking about how they go through the till.',
          user_id: 4,
          created_at: at(-18, '14:02'),
        },
        { id: 13, text: 'Great, thank you!', user_id: 1, created_at: at(-18, '15:40') },
      ],
    }),
    row(6, { name: 'Dark mode', text: 'The reception is dark in the evening.', status: 'finished', public: 1 }),
    row(8, { name: 'Cards in the shape of a dumbbell', text: 'Just an idea.', status: 'forbidden' }),
  ]
})
