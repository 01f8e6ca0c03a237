export interface Place {
  lat: number
  lng: number
}

/** Where the map of a gym without coordinates begins: at the capital of its country. */
const capitals: Record<string, Place> = {
  sk: { lat: 48.148598, lng: 17.107748 },
  cs: { lat: 50.075538, lng: 14.4378 },
}
const elsewhere: Place = { lat: 34.052235, lng: -118.243683 }

type Coordinate = number | string | null
interface Located {
  lat: Coordinate
  lng: Coordinate
}

/** Coordinates as numbers; none as long as one of them is missing. */
export const placeOf = (record?: Located | null): Place | undefined =>
  Number(record?.lat) && Number(record?.lng) ? { lat: Number(record!.lat), lng: Number(record!.lng) } : undefined

export const centreFor = (gym?: (Located & { locale: string }) | null) =>
  placeOf(gym) ?? capitals[gym?.locale ?? ''] ?? elsewhere
