import dayjs from 'dayjs'
import relativeTime from 'dayjs/plugin/relativeTime'
import { defineStore } from 'pinia'
import { computed } from 'vue'
import { serviceTime } from '@/platform/http'
import { currentLanguage } from '@/platform/texts'
import { useRoot } from '@/store'
import { useGymTime } from './gymTime'

dayjs.extend(relativeTime)

const signs: Record<string, string> = { CZK: 'Kč', EUR: '€' }
/** Some gateways write codes in small letters. */
export function prettifyCurrency(code?: string | null) {
  const iso = (code?.length === 3 ? code.toUpperCase() : code) ?? ''
  return signs[iso] ?? iso
}

/** For each setting of how cash is rounded: how many of the smallest amount make 1, and how many decimals to show. */
const cashRoundings: Record<string, { steps: number; decimals: number }> = {
  1: { steps: 10, decimals: 1 },
  2: { steps: 100, decimals: 2 },
  5: { steps: 20, decimals: 2 },
}
const wholeUnits = { steps: 1, decimals: 0 }

/** How the gym writes dates, times and money. */
export const useFormats = defineStore('formats', () => {
  const root = useRoot()
  const date = computed(() => root.gymSettings.date_format || 'DD.MM.YYYY')
  const time = computed(() => (root.gymSettings.time_format === '12h' ? 'h:mm A' : 'HH:mm'))
  const roundSettings = computed(() => Number.parseInt(root.gymSettings.cash_register_round_decimals ?? ''))
  const cashRounding = computed(() => cashRoundings[roundSettings.value] ?? wholeUnits)

  return {
    /** Patterns of the date library. */
    date,
    time,
    dateTime: computed(() => `${date.value} ${time.value}`),
    /** The first day of the week: "1" is Monday, "0" Sunday. */
    weekStart: computed(() => (root.gymSettings.week_start === 0 ? '0' : '1')),

    currency: computed(() => prettifyCurrency(root.myGym?.currency)),
    /** 0, 1 and 2 are the number of decimals that cash is rounded to; 5 rounds it to five cents. */
    roundSettings,
    cashSteps: computed(() => cashRounding.value.steps),
    /** The decimals of a cash total. */
    roundSettingsToFixed: computed(() => cashRounding.value.decimals),
  }
})

/** The currency of a record that may have its own, else the gym's. */
export const currencyOf = ({ currency }: { currency?: string | null }) =>
  currency ? prettifyCurrency(currency) : useFormats().currency

type Moment = string | number | Date | dayjs.Dayjs | null | undefined
const show = (moment: Moment, pattern: string) => (moment ? dayjs(moment).format(pattern) : '')

/** A date or time as the gym writes it; an empty text if there is none. */
export const formatDate = (moment: Moment) => show(moment, useFormats().date)
/**
 * The date in front of a time. Only the time is shown, so the date is replaced: on the day on which clocks go forward,
 * half past two doesn't exist, and would become half past three.
 */
const DAY_OF_TIME = /^\d{4}-\d\d-\d\d[ T](?=\d\d:\d\d(:\d\d)?$)/
export const formatTime = (moment: Moment) =>
  show(typeof moment === 'string' ? moment.replace(DAY_OF_TIME, '2026-01-01T') : moment, useFormats().time)
export const formatDateTime = (moment: Moment) => show(moment, useFormats().dateTime)
/** With seconds, for logs. */
export const formatSecond = (moment: Moment) => show(moment, 'DD.MM.YYYY HH:mm:ss')

/** For months and weekdays by their names: they change with the language of the screen. */
export const inWords = (moment: Exclude<Moment, null>) => dayjs(moment).locale(currentLanguage.value)

/**
 * How long ago something was by the gym's clock: "5 minutes ago". The service's clock may be ahead; then it was just now.
 */
export function formatAge(moment: Moment, now: Date, ahead = useGymTime().ahead ?? 0) {
  const clock = now.valueOf() + serviceTime() - Date.now() // the device's may be wrong
  return moment ? inWords(Math.min(dayjs(moment).valueOf() + ahead, clock)).from(clock) : ''
}

/** Rounds halves up. Some, like 1.005, are stored as a little less, and would otherwise go down. */
export const roundUp = (amount: number, steps: number) => Math.round(Number((amount * steps).toPrecision(14))) / steps

/** Rounds a negative amount as its positive twin, so that a return gives back exactly what was paid. */
export const roundTo = (amount: number, steps: number) => Math.sign(amount) * roundUp(Math.abs(amount), steps) + 0 // no "-0"

export const roundTwoDecimals = (amount: number) => roundTo(amount, 100)

/** What is to be paid when the payment is in cash. */
export const roundAccordingToGymSettings = (amount: number) => roundTo(amount, useFormats().cashSteps)

/** Joins what may be missing into a text, as in written`${name} (${ticket})`: people read "-" then, and not "null". */
export const written = (texts: TemplateStringsArray, ...values: (string | number | null | undefined)[]) =>
  String.raw({ raw: texts }, ...values.map((value) => value ?? '-'))

type Amount = number | string | null | undefined

/** An amount for fields, requests and printed columns of figures: "1250.00". A missing amount counts as 0. */
export const formatAmount = (amount: Amount) => roundTwoDecimals(Number(amount ?? 0)).toFixed(2)

/** An amount with its currency. The space between them doesn't break, so that they always stand on one line. */
export const withCurrency = (amount: string, currency: string) => `${amount}\u00a0${currency}`.trim()

/** Every amount that is shown: "1250.00 €", in the gym's currency unless it is given the code of another one. */
export const formatMoney = (amount: Amount, currency?: string | null) =>
  withCurrency(formatAmount(amount), currencyOf({ currency }))
