import { bus } from '@/core/bus'
import { useRoot } from '@/store'

/** For a change that the service pushes to all screens. While no pushes come, this loads all lists again instead. */
export const reloadUnlessPushed = () => useRoot().hearsPushes || bus.emit('initItems')
