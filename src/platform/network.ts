import { readonly, ref } from 'vue'

const online = ref(navigator.onLine ?? true)
const look = () => (online.value = navigator.onLine ?? true)
addEventListener('online', look)
addEventListener('offline', look)

/** Whether the browser has a network. The root store's `isOffline` differs: it ignores interruptions under a second. */
export const isOnline = readonly(online)
