import { forbiddenEmails } from '../demo/bookables'
import { plainList } from '../lists'

export default plainList({
  path: 'api/v2/owner/forbidden-emails',
  key: 'forbidden_emails',
  rows: forbiddenEmails,
  keys: 'email! forbidden_for',
})
