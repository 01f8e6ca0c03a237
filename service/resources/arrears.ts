import { done, refuse, takes, type Call, type Routes } from '../calls'
import { arrears } from '../demo/arrears'
import { find, remove } from '../lists'
import { payArrear } from '../members'

const ofClient = ({ gym, params }: Call) => arrears(gym).filter(({ client_id }) => client_id === Number(params.id))

export default {
  'GET api/v2/manager/clients/:id/arrears': (call) => ({
    arrears: ofClient(call).map(({ id, title, amount, paid_at, note }) => ({ id, title, amount, paid_at, note })),
  }),
  'PUT api/v2/manager/clients/:id/arrears/:arrear': takes('attr_name attr_value', (call) => {
    const { attr_name, attr_value } = call.body
    const arrear = find(ofClient(call), call.params.arrear!)
    if (attr_name === 'note') arrear.note = attr_value
    else if (attr_name === 'paid') payArrear(arrear, Boolean(Number(attr_value)))
    else refuse({ attr_name: ['This field cannot be changed.'] })
    return done()
  }),
  'DELETE api/v2/manager/clients/:id/arrears/:arrear': (call) => {
    remove(arrears(call.gym), find(ofClient(call), call.params.arrear!).id)
    return done('Deleted')
  },
} satisfies Routes
