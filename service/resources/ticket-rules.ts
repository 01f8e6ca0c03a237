import type { Routes } from '../calls'
import { rules } from '../demo/ticket-rules'
import { named, plainList } from '../lists'

const RULES = 'api/v2/owner/ticket-rules'

export default {
  ...plainList({
    path: RULES,
    key: 'ticket_rules',
    rows: rules,
    keys: 'name! type global global_ticket_type time_type time_start time_end cost_type cost_action cost',
  }),
  [`GET ${RULES}`]: ({ gym }) => ({
    ticket_rules: rules(gym).map((rule) => ({
      ...rule,
      tickets: gym.templates.filter((template) => ((template.rules ?? []) as number[]).includes(rule.id)).map(named),
    })),
  }),
} as Routes
