import { getLocaledSite } from '@/core/sites'

/** The names that the public booking page knows, too. */
export const FRAME_ID = 'kavoro-reservation-embedded'
export const RESIZE = 'kavoro-reservation-resize'

export interface Choices {
  /** The public page's own header. */
  hidesHeader: boolean
  /** 0 is the agenda, 1 the month. */
  type: 0 | 1
}

const query = ({ hidesHeader, type }: Choices) => `?hideDefaultHeader=${Number(hidesHeader)}&preferredType=${type}`

export const embedAddress = (uuid: string, choices: Choices) =>
  `${getLocaledSite()}/embed/booking/${uuid}${query(choices)}`
export const pageAddress = (slug: string, choices: Choices) =>
  `${getLocaledSite()}/gym/${slug}/booking${query(choices)}`

export const embedCode = (address: string) =>
  `<iframe id="${FRAME_ID}" width="100%" style="border:none; min-height: 1000px;" src="${address}"></iframe>`

/** For the gym's own page: makes the frame as high as what it shows. */
export const heightCode = `<script>
  window.addEventListener('message', function (event) {
    var frame = document.getElementById('${FRAME_ID}')
    if (!frame || event.source !== frame.contentWindow || !event.data) return
    if (event.data.type === '${RESIZE}') frame.style.height = event.data.height + 'px'
  })
</script>`
