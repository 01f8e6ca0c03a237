import { bus } from '@/core/bus'
import { useRoot } from '@/store'

/** After what the service tells of by a push: while none come, the screens ask for it. */
export const reloadUnlessPushed = () => useRoot().hearsPushes || bus.emit('initItems')
