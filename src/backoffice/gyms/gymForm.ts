import type { AdminGym, GymBody } from '@/store/admin/gyms'
import { companyFieldsOf } from '@/store/gyms'
import { isOn } from './gymState'

export const newGym: Required<GymBody> = {
  franchise_id: null,
  name: '',
  email: '',
  slug: '',
  lat: '',
  lng: '',
  public_locale: null,
  currency: null,
  invoices_link: '',
  address: null,
  stripe_account_id: '',
  maximum_upload_size: '',
  enable_stripe_payments: false,
  finished_stripe_onboarding: false,
  ...companyFieldsOf(),
  tablets_count: 1,
  cards_available: 0,
  external_ratings: null,
  google_place_ids: null,
  affiliate_uuid: '',
  type: 'partner',
  kavoroed: true,
  note: null,
  gym_logo: null,
}

/** A gym as its dialog edits it. */
export function gymFields({ company, locale, ...gym }: AdminGym): Required<GymBody> {
  return {
    ...newGym,
    ...companyFieldsOf(company),
    ...(Object.fromEntries(Object.entries(gym).filter(([key]) => key in newGym)) as typeof gym),
    public_locale: locale,
    enable_stripe_payments: isOn(gym.enable_stripe_payments),
    finished_stripe_onboarding: isOn(gym.finished_stripe_onboarding),
    kavoroed: isOn(gym.kavoroed),
  }
}

/**
 * The form as it is sent. A switch that nobody has touched is sent back as the service has it: a false would arrive as
 * the text "false", which the service may take for on.
 */
export function gymBody(values: Required<GymBody>, gym?: AdminGym): Required<GymBody> {
  const switchOf = (key: 'enable_stripe_payments' | 'finished_stripe_onboarding') => {
    const stored = gym?.[key] ?? 0
    return isOn(stored) === values[key] ? stored : values[key]
  }
  return {
    ...values,
    enable_stripe_payments: switchOf('enable_stripe_payments'),
    finished_stripe_onboarding: switchOf('finished_stripe_onboarding'),
  }
}
