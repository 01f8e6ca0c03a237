/*
 * Describes the communication area to the rest of the app: its pages by path, and the dialog with
 * the event that belongs to it. The components are imported dynamically, so their code is loaded
 * only when needed. The area's events are merged into the types of the bus.
 */
import type { Area } from '@/areas'
import type { RecipientType } from '@/store/communication'
import type { GymEvent } from '@/store/events'
import type { Improvement } from '@/store/improvements'

declare module '@/platform/bus' {
  interface Events {
    /** Without a type, whoever writes the message chooses who gets it. */
    prepareForMessageSend: [
      event: GymEvent | null,
      type: RecipientType | '' | null,
      clientIds?: number[],
      title?: string | null,
      text?: string,
    ]
    reloadCommunication: void
    showBottomCommentsWrapper: [postId: number]
    showBottomLikesWrapper: [postId: number]
    updateAdminImprovement: [improvement: Improvement]
    /**
     * The id is part of the event's name, so a listener for post 7 hears `reloadSocialPost-7` and
     * no other post's reload.
     */
    [post: `reloadSocialPost-${number}`]: void
    /** Somebody may post again, or not any more: all posts say so. */
    [author: `reloadPostsOf-${number}`]: void
  }
}

export default {
  pages: {
    '/administration/improvements': () => import('./improvements/AdminImprovementsPage.vue'),
    '/gym/communication': () => import('./CommunicationPage.vue'),
    '/improvements': () => import('./improvements/ImprovementsPage.vue'),
    '/news': () => import('./news/NewsPage.vue'),
    '/social': () => import('./social/SocialPage.vue'),
  },
  dialogs: [[() => import('./MessageDialog.vue'), 'prepareForMessageSend']],
} satisfies Area
