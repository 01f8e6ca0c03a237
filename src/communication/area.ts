import type { Area } from '@/areas'
import type { GymEvent } from '@/store/events'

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
  }
}

export default {} satisfies Area
