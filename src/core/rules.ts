/*
 * Builds the checks of form fields from a predicate and the key of a message. Each export is a
 * list, to be gone through in order: where a value is mandatory, presence comes first, so that an
 * empty field gets that message and not the one about the format.
 */
import dayjs from 'dayjs'
import customParseFormat from 'dayjs/plugin/customParseFormat'
import { t, type TextKey } from '@/platform/texts'

dayjs.extend(customParseFormat)

/** A check of a field's value: passes with true, else gives the message to show. */
export type Rule = (value: unknown) => true | string

/**
 * The text is looked up when a value fails, not when the module loads.
 */
const rule =
  (passes: (value: unknown) => boolean, message: TextKey): Rule =>
  (value) =>
    passes(value) || t(message)
const present = (value: unknown) => Boolean(value)
const orEmpty = (passes: (value: unknown) => boolean) => (value: unknown) => !value || passes(value)

const COLOR = /^#([0-9a-f]{3}|[0-9a-f]{6})$/i
const ATOM = '[^<>()[\\]\\\\.,;:@"\\s]+'
const EMAIL = new RegExp(
  `^(${ATOM}(\\.${ATOM})*|".+")@(\\[\\d{1,3}(\\.\\d{1,3}){3}\\]|([a-z\\d-]+\\.)+[a-z]{2,})$`,
  'i',
)
const isColor = (value: unknown) => COLOR.test(String(value))
const isEmail = (value: unknown) => EMAIL.test(String(value))

/** "2004-02-09" is typed into the field as 20.04.0209: nobody alive was born before 1900. */
function isBirthday(value: unknown) {
  // Strict parsing refuses 31.04.1990, which would otherwise roll over to 1 May.
  const day = dayjs(String(value), 'DD.MM.YYYY', true)
  return day.isValid() && day.isBefore(dayjs()) && day.year() >= 1900
}

export const lengthRule = [rule(present, 'this_field_is_mandatory')]
/**
 * Null and undefined become '', which Number turns into 0, so an empty field passes; '12,5' gives
 * NaN and fails.
 */
export const isNumberRule = [rule((value) => !Number.isNaN(Number(value ?? '')), 'this_field_must_be_number')]
/**
 * NaN > 0 is false, so words fail here as well.
 */
export const isPositiveNumberRule = [rule((value) => Number(value) > 0, 'this_field_must_be_a_positive_number')]
export const colorHexRules = [rule(present, 'color_is_mandatory'), rule(isColor, 'enter_valid_color_format')]
export const colorNonMandatory = [rule(orEmpty(isColor), 'enter_valid_color_format')]
export const birthdayFormat = [rule(orEmpty(isBirthday), 'enter_valid_birth_date_format')]
export const emailRules = [rule(present, 'email_is_mandatory'), rule(isEmail, 'enter_valid_email_address')]
export const emailNonMandatory = [rule(orEmpty(isEmail), 'enter_valid_email_address')]
export const passwordRules = [rule(present, 'password_is_mandatory')]
