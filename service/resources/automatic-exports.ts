import { checkEmail, refuse } from '../calls'
import { plainList } from '../lists'
import { perGym } from '../state'

const exports = perGym(() => [
  { id: 1, period: 'monthly', types: ['membership_sales', 'product_sales'], emails: ['accounting@ironvole.example'] },
  {
    id: 2,
    period: 'weekly',
    types: ['employee_attendance'],
    emails: ['owner@kavoro.example', 'payroll@ironvole.example'],
  },
])

export default plainList({
  path: 'api/v2/owner/automatic-exports',
  key: 'automatic_exports',
  rows: exports,
  keys: 'period! types emails',
  read(body) {
    const { types, emails } = body as { types: string[]; emails: string[] }
    if (!types.length) refuse({ types: ['Choose at least one export.'] })
    if (!emails.length) refuse({ emails: ['Enter at least one e-mail address.'] })
    emails.forEach(checkEmail)
    return body
  },
})
