import { done, onlyWith, refuse, takes, type Call } from '../calls'
import { file, find, remove } from '../lists'
import { csv } from '../sales'
import { weekdayOf } from '../schedules'
import { perGym } from '../state'
import { at, day, minutesAgo, newId, now, random } from '../time'

interface Beep {
  id: number
  in_at: string
  out_at: string | null
  note: string | null
}

interface Employee {
  id: number
  name: string
  email: string | null
  card_number: string | null
  uuid: string | null
  info: string | null
  /** The newest first. */
  pips: Beep[]
}

const PATH = 'api/v2/manager/employees'
const FIELDS = 'name! email card_number uuid info'

/** Two months of shifts, of some people also today's. */
function shifts(employeeId: number, start: number): Beep[] {
  const former = Array.from({ length: 60 }, (_, index) => -index - 1)
    .filter((offset) => (weekdayOf(day(offset)) + employeeId) % 7 > 1)
    .map((offset) => {
      const minutes = (seed: number) =>
        String(Math.floor(random(employeeId * 90 + offset + seed) * 60)).padStart(2, '0')
      const hour = (value: number) => String(value % 24).padStart(2, '0')
      return {
        id: newId(),
        in_at: at(offset, `${hour(start)}:${minutes(0)}`),
        out_at: at(offset + Number(start + 8 >= 24), `${hour(start + 8)}:${minutes(1)}`),
        note: offset === -4 ? 'Stayed longer for the inventory' : null,
      }
    })
  return employeeId % 2 ? [{ id: newId(), in_at: minutesAgo(140), out_at: null, note: null }, ...former] : former
}

const employees = perGym((): Employee[] => {
  const rows: [name: string, email: string | null, info: string | null, start: number][] = [
    ['Denisa Kollárová', 'denisa@ironvole.example', 'Reception, mornings', 6],
    ['Patrik Hronec', 'patrik@ironvole.example', 'Reception, evenings', 14],
    ['Božena Žiaková', null, 'Cleans the changing rooms before opening and after the last class', 5],
    ['Samuel Greguš', 'samuel@ironvole.example', 'Nights', 22],
  ]
  const list = rows.map(([name, email, info, start], index) => ({
    id: index + 1,
    name,
    email,
    info,
    card_number: `9000${index + 1}`,
    uuid: `04ee000${index + 1}5e80`,
    pips: shifts(index + 1, start),
  }))
  return [
    ...list,
    { id: 5, name: 'Júlia Nová', email: null, info: 'Starts next month', card_number: null, uuid: null, pips: [] },
  ]
})

const inMonth = ({ pips }: Employee, month: string) => pips.filter(({ in_at }) => in_at.startsWith(month))

function totalTime(pips: Beep[]): string | null {
  const time = pips.reduce((sum, { in_at, out_at }) => sum + (out_at ? Date.parse(out_at) - Date.parse(in_at) : 0), 0)
  const minutes = Math.round(time / 60_000)
  return minutes ? `${Math.floor(minutes / 60)} h ${minutes % 60} min` : null
}

function attendance(list: Employee[], month: string) {
  if (!/^\d{4}-\d\d$/.test(month)) refuse({ date: ['Choose a month.'] })
  const rows = list.flatMap((employee) =>
    inMonth(employee, month).map(({ in_at, out_at, note }) => ({ name: employee.name, in_at, out_at, note })),
  )
  return file(`Attendance ${month}.csv`, csv(rows))
}

function fieldsFrom({ gym, params, body }: Call) {
  const isTaken = ({ id, uuid }: Employee) => id !== Number(params.id) && uuid === body.uuid
  if (body.uuid && employees(gym).some(isTaken)) refuse({ uuid: ['This card belongs to another employee.'] })
  return body
}

const isTime = (text: string) => /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(text)

export default onlyWith('can_manipulate_employees', null, {
  [`GET ${PATH}/:month`]: ({ gym, params }) => ({
    employees: employees(gym).map((employee) => {
      const pips = inMonth(employee, params.month!)
      return { ...employee, pips, last_beep: employee.pips[0], total_time: totalTime(pips) }
    }),
  }),

  [`POST ${PATH}`]: takes(FIELDS, (call) => {
    employees(call.gym).push({ id: newId(), ...fieldsFrom(call), pips: [] })
    return done('Created')
  }),

  [`PUT ${PATH}/:id`]: takes(FIELDS, (call) => {
    Object.assign(find(employees(call.gym), call.params.id!), fieldsFrom(call))
    return done()
  }),

  [`DELETE ${PATH}/:id`]: ({ gym, params }) => {
    remove(employees(gym), params.id!)
    return done('Deleted')
  },

  /** Records that an employee comes or goes. Within five seconds of the last time it is taken for a second press. */
  [`POST ${PATH}/:id/beep`]: ({ gym, params }) => {
    const { pips } = find(employees(gym), params.id!)
    const [last] = pips
    if (last && Date.parse(last.out_at ?? last.in_at) > Date.now() - 5000)
      return { success: false, pip_status_text: 'This has just been recorded.' }
    if (last && !last.out_at) last.out_at = now()
    else pips.unshift({ id: newId(), in_at: now(), out_at: null, note: null })
    return { success: true }
  },

  [`PUT ${PATH}/:id/beeps/:beep`]: takes('in_at out_at note', ({ gym, params, body }) => {
    const { in_at, out_at } = body
    if (!isTime(in_at)) refuse({ in_at: ['Enter the day and the time.'] })
    if (out_at !== null && !isTime(out_at)) refuse({ out_at: ['Enter the day and the time.'] })
    if (out_at && out_at < in_at) refuse({ out_at: ['The check-out is before the check-in.'] })
    Object.assign(find(find(employees(gym), params.id!).pips, params.beep!), body)
    return done()
  }),

  [`DELETE ${PATH}/:id/beeps/:beep`]: ({ gym, params }) => {
    remove(find(employees(gym), params.id!).pips, params.beep!)
    return done('Deleted')
  },

  [`POST ${PATH}/export`]: takes('date', ({ gym, body }) => attendance(employees(gym), body.date)),

  [`POST ${PATH}/:id/attendance/export`]: takes('date', ({ gym, params, body }) =>
    attendance([find(employees(gym), params.id!)], body.date),
  ),
})
