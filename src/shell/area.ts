import type { Area } from '@/areas'

export default {
  pages: {
    '/gym': () => import('./page/GymPage.vue'),
    '/gym/quick-access': () => import('./page/QuickAccessPage.vue'),
  },
  quickMenus: {
    notes: () => import('./navigation/NotesNavigationPartial.vue'),
  },
} satisfies Area
