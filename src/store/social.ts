import type { AxiosResponse } from 'axios'
import { defineStore } from 'pinia'
import { bus } from '@/platform/bus'
import { http, path, type Answer, type Messages } from '@/platform/http'
import { isOnline } from '@/platform/network'

export type PostCategory = 'gym-news' | 'client-post' | 'question' | 'improvement' | 'story' | 'others'

/** Somebody who reacted to a post. */
export interface SocialUser {
  id: number
  name: string
  profile_picture_public_path: string | null
  /** The version of the picture. */
  image: string | null
}

/** Who wrote a comment, with the comment. Its text is HTML that a member has written. */
export interface SocialComment extends SocialUser {
  pivot: { id: number; text: string; created_at: string }
}

/** A member's post in the app's feed. */
export interface SocialPost {
  id: number
  /** The author, also of an anonymous post. */
  user_id: number
  user: {
    name: string
    gender: 'man' | 'woman' | null
    profile_picture_public_path: string | null
    /** "permanent_block": may not post; "administrative": works for the service. */
    tags?: string[] | null
  } | null
  anonymous: boolean
  /** Members see it. */
  public: boolean
  type: PostCategory
  /** HTML that a member has written. */
  text: string
  attachments: { public_path: string }[]
  likes?: SocialUser[]
  /** Only a few of them. */
  comments: SocialComment[]
  comments_count: number
  reports: (SocialUser & { pivot: { created_at: string; reason: string } })[]
  reports_count: number
  created_at: string
}

interface Page<Item> {
  data: Item[]
  last_page: number
}

/** Undefined when the browser is offline: then no request is sent. */
export type OnlineAnswer<Body> = Promise<AxiosResponse<Body> | undefined>

async function whenOnline<Body>(request: () => Answer<Body>): OnlineAnswer<Body> {
  if (isOnline.value) return request()
  bus.emit('blinkOffline')
  return undefined
}

export const useSocial = defineStore('social', () => ({
  getSocialPosts: ([type, sort_by, page = 1]: [
    type: PostCategory | null,
    sortBy: 'reports' | 'created_at',
    page?: number,
  ]): OnlineAnswer<{ social_posts: Page<SocialPost> }> =>
    whenOnline(() => http.post('api/v1/app/social/posts/index', { page, type, sort_by }, { changesNothing: true })),

  getSocialPost: ([id]: [id: number]): OnlineAnswer<{ social_post: SocialPost }> =>
    whenOnline(() => http.get(path`api/v1/app/social/posts/${id}`)),

  getSocialPostComments: ([postId, page]: [postId: number, page: number]): OnlineAnswer<{
    comments: Page<SocialComment>
  }> =>
    whenOnline(() =>
      http.post(path`api/v1/app/social/posts/${postId}/comments/index`, { page }, { changesNothing: true }),
    ),

  getSocialPostLikes: ([postId]: [postId: number]): OnlineAnswer<{ likes: SocialUser[] }> =>
    whenOnline(() => http.get(path`api/v1/app/social/posts/${postId}/likes`)),

  /** Changes a comment, or adds a new one if the id is null. */
  upsertComment: ([postId, comment_id, text]: [
    postId: number,
    commentId: number | null,
    text: string,
  ]): OnlineAnswer<Messages> =>
    whenOnline(() =>
      http.put(path`api/v1/app/social/posts/${postId}/comments/upsert`, { comment_id, text }, { acts: true }),
    ),

  likeDislikePost: ([postId]: [postId: number]): OnlineAnswer<{ likes: SocialUser[] }> =>
    whenOnline(() => http.post(path`api/v1/app/social/posts/${postId}/like-dislike`, undefined, { harmless: true })),

  shoHideSocialPost: ([postId]: [postId: number]): OnlineAnswer<Messages> =>
    whenOnline(() => http.post(path`api/v1/app/social/posts/${postId}/show-hide`)),

  blockUnblockUserPosting: ([userId]: [userId: number]): OnlineAnswer<Messages> =>
    whenOnline(() => http.post(path`api/v1/app/social/users/${userId}/block-unblock`)),

  deleteSocialPost: ([id]: [id: number]): OnlineAnswer<Messages> =>
    whenOnline(() => http.delete(path`api/v1/app/social/posts/${id}`)),

  deleteComment: ([postId, commentId]: [postId: number, commentId: number]): OnlineAnswer<Messages> =>
    whenOnline(() => http.delete(path`api/v1/app/social/posts/${postId}/comments/${commentId}`)),
}))
