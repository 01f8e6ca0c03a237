import type { Routes } from '../calls'
import { rules } from '../demo/ticket-rules'
import { named, plainList } from '../lists'

const PATH = 'api/v2/owner/ticket-rules'

export default {
  ...plainList({
    path: PATH,
    key: 'ticket_rules',
    rows: rules,
    keys: 'name! type global global_ticket_type time_type time_start time_end cost_type cost_action cost',
  }),
  [`GET ${PATH}`]: ({ gym }) => ({
    ticket_rules: rules(gym).map((rule) => ({
      ...rule,
      tickets: gym.templates.filter((template) => ((template.rules ?? []) as number[]).includes(rule.id)).map(named),
    })),
  }),
} satisfies Routes
