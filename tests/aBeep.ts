import type { Beep } from '@/store/beeps'

/** A check-in for component tests. */
export const aBeep = (fields: Partial<Beep> = {}): Beep => ({
  id: 1,
  pip_id: 1,
  user: { id: 5, user_id: 50, name: 'Eva', image: null, profile_picture_public_path: null, gender: 'woman' },
  inout: 'in',
  status: 'active',
  method: 'reader',
  created_at: '2026-03-02 17:42:00',
  flags: [],
  appliedRules: [],
  rewards: [],
  ticket_name: null,
  foreign_ticket: null,
  shared_ticket: null,
  multisport_visit_uuid: null,
  up_balansea_visit_uuid: null,
  categories: [],
  locker_number: null,
  locker_group_name: null,
  locker_group: null,
  pip_link: null,
  note: null,
  notes: [],
  ...fields,
})
