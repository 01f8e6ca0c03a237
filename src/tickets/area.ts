import type { Area } from '@/areas'

export default {
  pages: {},
} satisfies Area
