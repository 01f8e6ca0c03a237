import type { Area } from '@/areas'

export default {
  dialogs: {
    NfcCardScanner: () => import('./NfcCardScanner.vue'),
  },
} satisfies Area
