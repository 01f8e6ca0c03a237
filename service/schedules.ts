import { done, takes, type Call, type Routes } from './calls'
import { addRule, removeRule, scheduleOf } from './demo/schedules'

/** The calls that the schedules of calendars and of what members book have in common. */
export const scheduleRoutes = (path: string, kind: 'calendar' | 'reservable'): Routes => ({
  [`GET ${path}/:id/settings`]: ({ gym, params }: Call) => {
    const { settings, overrides } = scheduleOf(gym, kind, params.id!)
    return { settings, overrided_settings: overrides }
  },

  [`POST ${path}/:id/settings/overriding`]: takes('date_from date_to? allowed_times', ({ gym, params, body }) => {
    addRule(scheduleOf(gym, kind, params.id!), body)
    return done('Created')
  }),

  [`DELETE ${path}/settings/:id`]: ({ gym, params }: Call) => {
    removeRule(gym, params.id!)
    return done('Deleted')
  },
})
