import { readonly, ref } from 'vue'

const online = ref(navigator.onLine ?? true)
const look = () => (online.value = navigator.onLine ?? true)
addEventListener('online', look)
addEventListener('offline', look)

/** The browser's own flag. The root store's `isOffline` is the network plugin's, which waits out short drops. */
export const isOnline = readonly(online)
