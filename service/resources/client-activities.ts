import { done, type Routes } from '../calls'
import { arrears, payArrear } from '../demo/arrears'
import { find } from '../lists'

export default {
  'POST api/v2/manager/clients/activities/:id/arrear/resolve': ({ gym, params }) => {
    payArrear(find(arrears(gym), params.id!))
    return done()
  },
} satisfies Routes
