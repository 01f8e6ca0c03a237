import { takes, type Routes } from '../calls'

export default {
  'PUT api/v2/owner/gym-information-notices': takes('type', ({ gym, body }) => {
    gym.gym_information_notices = [...new Set([...gym.gym_information_notices, body.type])]
    return {}
  }),
} satisfies Routes
