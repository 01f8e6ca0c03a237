import { done, takes, type Call, type Routes } from '../calls'
import { emailText, emailTexts } from '../demo/bookables'

const get = ({ gym, params }: Call) => ({
  custom_email_template: emailText(gym, params.type as 'event' | 'reservable', params.id),
})

const put = takes('text', ({ gym, params, body }) => {
  emailTexts(gym)[[params.type, params.id].filter(Boolean).join(' ')] = body.text
  return done()
})

export default {
  'GET api/v2/owner/custom-email-templates/:type': get,
  'GET api/v2/owner/custom-email-templates/:type/:id': get,
  'PUT api/v2/owner/custom-email-templates/:type': put,
  'PUT api/v2/owner/custom-email-templates/:type/:id': put,
} satisfies Routes
