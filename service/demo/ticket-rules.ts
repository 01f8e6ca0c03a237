import { perGym } from '../state'

interface Rule {
  id: number
  name: string
  [field: string]: unknown
}

export const rules = perGym((): Rule[] => [
  {
    id: 1,
    name: 'Mornings for less',
    type: null,
    global: 0,
    global_ticket_type: 'period',
    time_type: 'hours',
    time_start: '06:00',
    time_end: '11:00',
    cost_type: 'current',
    cost_action: 'set',
    cost: 4,
  },
  {
    id: 2,
    name: 'After two hours',
    type: null,
    global: 1,
    global_ticket_type: 'credit',
    time_type: 'minutes',
    time_start: 120,
    time_end: 600,
    cost_type: 'credit',
    cost_action: 'edit',
    cost: -1,
  },
  {
    id: 3,
    name: 'No entry in the last hour',
    type: 'manual',
    global: 0,
    global_ticket_type: 'period',
    time_type: 'hours',
    time_start: '21:00',
    time_end: '22:00',
    cost_type: 'block',
    cost_action: 'edit',
    cost: 0,
  },
])
