import { expect, it, vi } from 'vitest'
import { fakeService } from '@/../tests/fakeService'
import { bus } from '@/platform/bus'
import { sendGymInformationNotice } from './dismissals'

it.each([
  [200, ['PUT api/v2/owner/gym-information-notices', 'GET api/v2/user'], 1],
  [422, ['PUT api/v2/owner/gym-information-notices'], 0],
])(
  'fetches the user again after a notice was dismissed, but not when that failed: %i',
  async (status, calls, fetches) => {
    const sent = fakeService({
      'PUT api/v2/owner/gym-information-notices': { status },
      'GET api/v2/user': { data: { user: {} } },
    })
    const fetched = vi.fn()
    bus.on('fetchLoggedUser', fetched)
    await sendGymInformationNotice('rate_us')
    expect(sent.map(({ call }) => call)).toEqual(calls)
    expect(sent[0]!.body).toEqual({ type: 'rate_us' })
    expect(fetched).toHaveBeenCalledTimes(fetches)
  },
)
