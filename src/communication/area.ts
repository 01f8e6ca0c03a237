import type { Area } from '@/areas'
import type { GymEvent } from '@/store/events'
import type { Improvement } from '@/store/improvements'

declare module '@/core/bus' {
  interface Events {
    prepareForMessageSend: [
      event: GymEvent | null,
      recipients: string,
      clientIds?: number[],
      title?: string,
      text?: string,
    ]
    reloadCommunication: void
    showBottomCommentsWrapper: [postId: number]
    showBottomLikesWrapper: [postId: number]
    updateAdminImprovement: [improvement: Improvement]
    [post: `reloadSocialPost-${number}`]: void
  }
}

export default {
  pages: {
    '/administration/improvements': () => import('./improvements/AdminImprovementsPage.vue'),
    '/improvements': () => import('./improvements/ImprovementsPage.vue'),
    '/news': () => import('./news/NewsPage.vue'),
    '/social': () => import('./social/SocialPage.vue'),
  },
} satisfies Area
