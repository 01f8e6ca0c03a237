import { config } from '@/platform/config'
import type { Place } from './place'

export interface ShownMap {
  getCenter: () => { toJSON: () => Place }
  setCenter: (centre: Place) => void
  addListener: (event: 'center_changed', run: () => void) => void
}

/** The part of the maps service that is used here. */
export interface Maps {
  Map: new (element: HTMLElement, options: { center: Place; zoom: number; fullscreenControl: boolean }) => ShownMap
}

declare global {
  interface Window {
    google?: { maps: Maps }
    mapsAreHere?: () => void
  }
}

const address = () =>
  `https://maps.googleapis.com/maps/api/js?${new URLSearchParams({ key: config.maps_key, loading: 'async', callback: 'mapsAreHere' })}`

export const loadMaps = () =>
  new Promise<Maps>((resolve, reject) => {
    if (window.google) return resolve(window.google.maps)
    window.mapsAreHere = () => resolve(window.google!.maps)
    const script = document.createElement('script')
    script.src = address()
    script.onerror = () => {
      script.remove()
      reject(new Error('The maps service can’t be reached'))
    }
    document.head.append(script)
  })
