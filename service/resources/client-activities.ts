import { done, type Routes } from '../calls'
import { arrears } from '../demo/arrears'
import { find } from '../lists'
import { payArrear } from '../members'

export default {
  'POST api/v2/manager/clients/activities/:id/arrear/resolve': ({ gym, params }) => {
    payArrear(find(arrears(gym), params.id!))
    return done()
  },
} satisfies Routes
