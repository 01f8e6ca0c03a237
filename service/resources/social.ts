import { done, refuse, takes, type Call, type Routes } from '../calls'
import { posts, type Post } from '../demo/posts'
import type { Gym } from '../gyms'
import { find, newestFirst, page, remove } from '../lists'
import type { Person } from '../people'
import { newId, now } from '../time'

const PATH = 'api/v1/app/social'
const PER_PAGE = 8

/** A member or somebody of the staff, as the feed shows people. */
function userRecord(gym: Gym, people: Person[], userId: number) {
  const member = gym.clients.find(({ user }) => user.id === userId)?.user
  const { id, name, image } = member ??
    people.find((person) => person.id === userId) ?? { id: userId, name: '', image: null }
  return { id, name, image, profile_picture_public_path: member?.profile_picture_public_path ?? null }
}

const usersOf = ({ gym, service }: Call) => ({
  likes: (post: Post) => post.likes.map((id) => userRecord(gym, service.people, id)),
  /** Comments and reports are people with what they wrote. */
  written: <Entry extends { user_id: number }>(list: Entry[]) =>
    list.map(({ user_id, ...pivot }) => ({ ...userRecord(gym, service.people, user_id), pivot })),
})

function postRecord(call: Call, post: Post) {
  const author = call.gym.clients.find(({ user }) => user.id === post.user_id)?.user
  const { likes, written } = usersOf(call)
  return {
    ...post,
    user: {
      ...userRecord(call.gym, call.service.people, post.user_id),
      gender: author?.gender ?? null,
      tags: author?.tags,
    },
    likes: likes(post),
    comments: written(post.comments.slice(0, 2)),
    comments_count: post.comments.length,
    reports: written(post.reports),
    reports_count: post.reports.length,
  }
}

const paged = <Item>(rows: Item[], number: unknown) => ({
  ...page(rows, number, PER_PAGE),
  last_page: Math.max(1, Math.ceil(rows.length / PER_PAGE)),
})

const postOf = ({ gym, params }: Call) => find(posts(gym), params.id!)

export default {
  [`POST ${PATH}/posts/index`]: takes('page type sort_by', (call) => {
    const { type, sort_by, page: number } = call.body
    const found = posts(call.gym)
      .filter((post) => type === null || post.type === type)
      .sort(newestFirst)
    if (sort_by === 'reports') found.sort((a, b) => b.reports.length - a.reports.length)
    const { data, ...rest } = paged(found, number)
    return { social_posts: { data: data.map((post) => postRecord(call, post)), ...rest } }
  }),

  [`GET ${PATH}/posts/:id`]: (call) => ({ social_post: postRecord(call, postOf(call)) }),

  [`DELETE ${PATH}/posts/:id`]: ({ gym, params }) => {
    remove(posts(gym), params.id!)
    return done('Deleted')
  },

  [`POST ${PATH}/posts/:id/comments/index`]: takes('page', (call) => {
    const { data, ...rest } = paged(postOf(call).comments, call.body.page)
    return { comments: { data: usersOf(call).written(data), ...rest } }
  }),

  [`PUT ${PATH}/posts/:id/comments/upsert`]: takes('comment_id text', (call) => {
    const { comment_id, text } = call.body
    const { comments } = postOf(call)
    if (!text.trim()) refuse({ text: ['Write a comment.'] })
    if (comment_id) find(comments, comment_id).text = text
    else comments.unshift({ id: newId(), user_id: call.person.id, text, created_at: now() })
    return done()
  }),

  [`DELETE ${PATH}/posts/:id/comments/:comment`]: (call) => {
    remove(postOf(call).comments, call.params.comment!)
    return done('Deleted')
  },

  [`GET ${PATH}/posts/:id/likes`]: (call) => ({ likes: usersOf(call).likes(postOf(call)) }),

  [`POST ${PATH}/posts/:id/like-dislike`]: (call) => {
    const post = postOf(call)
    const { id } = call.person
    post.likes = post.likes.includes(id) ? post.likes.filter((one) => one !== id) : [...post.likes, id]
    return { likes: usersOf(call).likes(post) }
  },

  [`POST ${PATH}/posts/:id/show-hide`]: (call) => {
    const post = postOf(call)
    post.public = !post.public
    return done()
  },

  /** The author is known by the person's id. */
  [`POST ${PATH}/users/:id/block-unblock`]: ({ gym, params }) => {
    const user = gym.clients.find((client) => client.user.id === Number(params.id))?.user
    if (!user) return refuse({ id: ['This member no longer exists.'] }, 404)
    const isBlocked = user.tags.includes('permanent_block')
    user.tags = isBlocked ? user.tags.filter((tag) => tag !== 'permanent_block') : [...user.tags, 'permanent_block']
    return done()
  },
} satisfies Routes
