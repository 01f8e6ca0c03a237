import { expect, it } from 'vitest'
import { currentAlert, dropAlert, showAlert } from './alerts'

it('shows a covered question again once the newer alert is closed, and drops an alert that is no longer true', async () => {
  const title = () => currentAlert.value?.title
  const answer = showAlert({ title: 'Open the account?', cancelText: 'No' })
  showAlert({ title: 'Paid 3 €', about: 'paid' })
  showAlert({ title: 'Paid 5 €', about: 'paid' })
  showAlert({ title: 'Not paid', about: 'payment 7' })
  dropAlert('payment 7')
  expect(title()).toBe('Paid 5 €')
  currentAlert.value!.answer(true)
  expect(title()).toBe('Open the account?')
  currentAlert.value!.answer(true)
  expect([await answer, title()]).toEqual([true, undefined])
})
