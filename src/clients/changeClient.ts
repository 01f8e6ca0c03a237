import { bus } from '@/core/bus'

/** Waits for a change of a client; then everything that shows the client loads it anew, and the person is told. */
export async function changeClient(
  request: Promise<unknown>,
  done: 'notifyActionSuccess' | 'notifyItemRemoved' = 'notifyActionSuccess',
) {
  if (!(await request)) return // nothing was asked, since the device is offline
  bus.emit('initItems')
  bus.emit(done)
}
