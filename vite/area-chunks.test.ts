import { expect, it } from 'vitest'
import { areaChunks } from './area-chunks'

type Imports = [atOnce: string[], later?: string[]]

it('puts each area into a file, what areas share into others, and leaves large libraries apart', () => {
  const files: Record<string, Imports> = {
    '/src/areas.ts': [['/src/pos/area.ts', '/src/clients/area.ts', '/src/platform/bus.ts']],
    '/src/pos/area.ts': [[], ['/src/pos/SalesPage.vue', '/src/pos/SaleDialog.vue']],
    '/src/clients/area.ts': [[], ['/src/clients/ClientsPage.vue']],
    '/src/pos/SalesPage.vue': [
      ['/src/table.ts', '/src/platform/bus.ts'],
      ['/src/pos/Chart.vue', '/src/pos/Refund.vue'],
    ],
    '/src/pos/SaleDialog.vue': [['/src/field.ts'], ['/src/clients/ClientsPage.vue']],
    '/src/clients/ClientsPage.vue': [['/src/table.ts'], ['/src/clients/Notes.vue']],
    '/src/clients/Notes.vue': [['/src/field.ts']],
    '/src/pos/Chart.vue': [['/node_modules/chart/index.js']],
  }
  const modules = {
    getModuleInfo: (id: string) => {
      const [importedIds, dynamicallyImportedIds = []] = files[id] ?? [[]]
      return { importedIds, dynamicallyImportedIds }
    },
  }
  const chunkOf = areaChunks('/src/areas.ts', (id) => (id.startsWith('/src/platform/') ? 'start' : null))
  const chunks = Object.fromEntries(
    [
      '/src/platform/bus.ts',
      '/src/pos/SalesPage.vue',
      '/src/pos/Refund.vue',
      '/src/pos/SaleDialog.vue',
      '/src/clients/ClientsPage.vue',
      '/src/table.ts',
      '/src/field.ts',
      '/src/pos/Chart.vue',
      '/node_modules/chart/index.js',
    ].map((id) => [id, chunkOf(id, modules)]),
  )
  expect(chunks).toEqual({
    '/src/platform/bus.ts': 'start',
    '/src/pos/SalesPage.vue': 'pos',
    '/src/pos/Refund.vue': 'pos-later',
    '/src/pos/SaleDialog.vue': 'parts',
    '/src/clients/ClientsPage.vue': 'clients',
    '/src/table.ts': 'pieces',
    '/src/field.ts': 'parts',
    '/src/pos/Chart.vue': null,
    '/node_modules/chart/index.js': null,
  })
})
