import { defineStore } from 'pinia'
import { http, path, type Answer, type Messages } from '@/platform/http'

export type ModuleType = 'sauna' | 'solarium'

/** A sauna or solarium cabin. */
export interface Module {
  id: number
  name: string
  minutes: number | string
}

export const useModules = defineStore('modules', () => ({
  /** The cabins to choose from at a check-in. */
  getModules: ([type]: [type: ModuleType]): Answer<{ modules: Module[] }> =>
    http.get(path`api/v2/manager/${type}/list`),

  /** The cabins for the page on which they are edited. */
  get: ([type]: [type: ModuleType]): Answer<{ modules: Module[] }> => http.get(path`api/v2/owner/${type}`),

  /** The service gives a new cabin its minutes. */
  store: ([type, name]: [type: ModuleType, name: string]): Answer<Messages> =>
    http.post(path`api/v2/owner/${type}`, { name }),

  update: ([type, id, name, minutes]: [
    type: ModuleType,
    id: number,
    name: string,
    minutes: number | string,
  ]): Answer<Messages> => http.put(path`api/v2/owner/${type}/${id}`, { name, minutes }),

  deleteModule: ([type, id]: [type: ModuleType, id: number]): Answer<Messages> =>
    http.delete(path`api/v2/owner/${type}/${id}`),
}))
