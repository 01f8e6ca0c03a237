import type { Area } from '@/areas'

declare module '@/platform/bus' {
  interface Events {
    registerUpdateClient: [client: { id: number } | null, cardUuid: string | null]
    reloadClient: void
    getClientActivities: void
    /** A debt was marked as paid, or as unpaid again: the client's page counts the open ones in its tab. */
    arrearPaid: void
    getClientArrears: void
    getClientDiscounts: void
    getClientNotes: void
  }
}

export default {
  pages: {
    '/gym/clients': () => import('./list/ClientsPage.vue'),
    '/gym/clients/:id': () => import('./page/ClientPage.vue'),
  },
  dialogs: [[() => import('./registration/ClientDialog.vue'), 'registerUpdateClient']],
} satisfies Area
