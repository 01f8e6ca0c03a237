import type { Improvement } from './demo/improvements'
import type { Person } from './people'

/** A suggestion as it is read: its comments are people with what they wrote. */
export const improvementRecord = ({ comments, ...improvement }: Improvement, people: Person[]) => ({
  ...improvement,
  comments: comments.map((comment) => ({
    name: people.find(({ id }) => id === comment.user_id)?.name ?? '',
    image: null,
    profile_picture_public_path: null,
    pivot: comment,
  })),
})
