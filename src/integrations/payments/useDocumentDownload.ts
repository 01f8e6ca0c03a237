import { useAction } from '@/core/action'
import { bus } from '@/platform/bus'
import { useOnlinePayments } from '@/store/online-payments'

export const useDocumentDownload = () =>
  useAction(async (id: number) => {
    await useOnlinePayments().downloadDocument([id])
    bus.emit('notifyActionSuccess')
  })
