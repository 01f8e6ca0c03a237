import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ChallengeCard from './ChallengeCard.vue'

it('opens the draw of a challenge with thousands of participants without drawing all of them', async () => {
  const clients = Array.from({ length: 10_000 }, (_, client_id) => ({
    ...{ client_id, created_at: '2026-12-20 10:00:00', connectable_type: null, connectable: { reward_eligible: 1 } },
    client: { user: { name: `Client ${client_id}`, email: null } },
  }))
  const challenge = { id: 1, name: 'A year of training', is_active: 1, ends_at: '2026-12-31', clients }
  const card = mount(ChallengeCard, { props: { challenge: challenge as never } })
  const rows = card.findAll('.challenger')
  expect(rows[0]!.text()).toContain('Client 0')
  expect(rows.length).toBeLessThan(200)
})
