import type { Gym } from '../gyms'
import { plainList } from '../lists'

const reserved = (numbers: unknown) => JSON.stringify(String(numbers).split(',').filter(Boolean))

export default plainList({
  path: 'api/v2/owner/locker-groups',
  key: 'locker_groups',
  rows: (gym: Gym) => gym.lockerGroups,
  keys: 'name! men women men_reserved women_reserved default hide_reserved allocation_type',
  read(body, gym) {
    // There is one default group.
    if (body.default) for (const group of gym.lockerGroups) group.default = false
    return {
      ...body,
      men: Number(body.men),
      women: Number(body.women),
      men_reserved: reserved(body.men_reserved),
      women_reserved: reserved(body.women_reserved),
    }
  },
})
