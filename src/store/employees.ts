import { defineStore } from 'pinia'
import { bytes, download } from '@/platform/downloads'
import { http, path, type Answer, type Messages } from '@/platform/http'

/** An employee's time at work, from the card's check-in to its check-out. */
export interface EmployeeBeep {
  id: number
  in_at: string
  /** Null while the employee is at work. */
  out_at: string | null
  note: string | null
}

/** Somebody whose working time the gym records; not a login. */
export interface Employee {
  id: number
  name: string
  email: string | null
  card_number: string | null
  /** The chip of the card. */
  uuid: string | null
  info: string | null
  /** The time at work in the month that was asked for, as text. */
  total_time: string | null
  last_beep?: EmployeeBeep | null
  /** The times at work in the month that was asked for. */
  pips: EmployeeBeep[]
}

type EmployeeValues = [
  name: string,
  email: string | null,
  cardNumber: string | null,
  uuid: string | null,
  info: string | null,
]

/** Months are "YYYY-MM". */
export const useEmployees = defineStore('employees', () => ({
  getEmployees: ([month]: [month: string]): Answer<{ employees: Employee[] }> =>
    http.get(path`api/v2/manager/employees/${month}`),

  storeEmployee: ([name, email, card_number, uuid, info]: EmployeeValues): Answer<Messages> =>
    http.post('api/v2/manager/employees', { name, email, card_number, uuid, info }),

  updateEmployee: ([id, name, email, card_number, uuid, info]: [id: number, ...EmployeeValues]): Answer<Messages> =>
    http.put(path`api/v2/manager/employees/${id}`, { name, email, card_number, uuid, info }),

  /** In or out, whichever comes next. Without `success` the text says why not. */
  manualBeep: ([id]: [id: number]): Answer<{ success: boolean; pip_status_text?: string }> =>
    http.post(path`api/v2/manager/employees/${id}/beep`, {}),

  deleteEmployee: ([id]: [id: number]): Answer<Messages> => http.delete(path`api/v2/manager/employees/${id}`),

  updateBeep: ([employeeId, beepId, in_at, out_at, note]: [
    employeeId: number,
    beepId: number,
    inAt: string,
    outAt: string | null,
    note: string | null,
  ]): Answer<Messages> =>
    http.put(path`api/v2/manager/employees/${employeeId}/beeps/${beepId}`, { in_at, out_at, note }),

  deleteEmployeeBeep: ([employeeId, beepId]: [employeeId: number, beepId: number]): Answer<Messages> =>
    http.delete(path`api/v2/manager/employees/${employeeId}/beeps/${beepId}`),

  downloadEmployeesAttendance: ([month]: [month: string]): Answer<Blob> =>
    download('after filename=', http.post('api/v2/manager/employees/export', { date: month }, bytes)),

  downloadEmployeeAttendance: ([month, employeeId]: [month: string, employeeId: number]): Answer<Blob> =>
    download(
      'after filename=',
      http.post(path`api/v2/manager/employees/${employeeId}/attendance/export`, { date: month }, bytes),
    ),
}))
