import photo1 from './kiosk/presentation_1.svg?url'
import photo2 from './kiosk/presentation_2.svg?url'
import photo3 from './kiosk/presentation_3.svg?url'
import photo4 from './kiosk/presentation_4.svg?url'

/** What the kiosk shows in turn while the gym has no photos of its own. */
export const kioskFallbackPhotos = [photo1, photo2, photo3, photo4]
