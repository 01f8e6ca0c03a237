import { reactive } from 'vue'

/** What the frame shows of a navigation: that it takes a while, or that no page came of it. The router writes it. */
export const navigation = reactive<{
  loading: boolean
  broken: boolean
  failure: { status: number; message: string } | null
}>({ loading: false, broken: false, failure: null })
