/*
 * Checks which controls and names a suggestion offers to operators, to the gym that made it and to
 * other gyms, by counting labelled buttons and looking for texts in the mounted item.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useSession } from '@/core/session'
import type { Improvement } from '@/store/improvements'
import type { User } from '@/store/users'
import ImprovementListItemWrapper from './ImprovementListItemWrapper.vue'

/**
 * `id` is that of the comment and `user_id` that of its author. The signed-in user has id 1, so
 * comment 11 is their own and 12 is somebody else's.
 */
const comment = (id: number, user_id: number) => ({
  name: `Author ${id}`,
  image: null,
  profile_picture_public_path: null,
  pivot: { id, user_id, text: `Comment ${id}`, created_at: '2026-12-01 10:00:00' },
})
const improvement: Improvement = {
  id: 5,
  name: 'Vouchers',
  text: 'Sell them',
  status: 'in_progress',
  public: 1,
  gym_id: 2,
  gym: { name: 'Iron Vole' },
  comments: [comment(11, 1), comment(12, 9)],
  created_at: '2026-12-01 10:00:00',
}

it.each([
  ['an operator', 'admin', undefined, {}, { edit: 1, delete: 3, authors: true, gym: true, answers: true }],
  ['the own gym', 'manager', 2, {}, { edit: 0, delete: 2, authors: true, gym: false, answers: true }],
  ['another gym', 'owner', 3, {}, { edit: 0, delete: 1, authors: false, gym: false, answers: false }],
  [
    'the own gym, once it is finished,',
    'owner',
    2,
    { status: 'finished' as const },
    { edit: 0, delete: 2, authors: true, gym: false, answers: false },
  ],
])('offers %s what it may do', (_, type, gymId, changes, offered) => {
  // An operator has no gym, so this stays undefined; the others get one whose id either equals the
  // suggestion's `gym_id` of 2 or differs from it.
  const gym = gymId && { id: gymId, gymSettings: {} }
  useSession().setUser({ id: 1, name: 'Zuzana', account: { id: 1, type, gym } } as User)
  const item = mount(ImprovementListItemWrapper, {
    props: { improvement: { ...improvement, ...changes } },
    global: { stubs: { RouterLink: true } },
  })
  expect({
    edit: item.findAll('[aria-label="Update"]').length,
    delete: item.findAll('[aria-label="Delete"]').length,
    authors: item.text().includes('Author 11'),
    gym: item.text().includes('(Iron Vole)'),
    answers: item.find('textarea').exists(),
  }).toEqual(offered)
})
