import { expect, it } from 'vitest'
import { computed } from 'vue'
import { currentLanguage, loadTexts } from '@/platform/texts'
import { useCashRegisterMovements } from '@/store/cash-register-movements'
import { takeOffer } from './offer'

it('names the default cash register in the language to which somebody has changed since', async () => {
  takeOffer({ products: [], most_usual_products: [], cash_registers: [{ id: 9, name: 'Bar' }] })
  const names = computed(() => useCashRegisterMovements().globalCashRegisters.map(({ name }) => name))
  expect(names.value).toEqual(['Default cash register', 'Bar'])
  await loadTexts('cs')
  currentLanguage.value = 'cs'
  expect(names.value).toEqual(['Výchozí pokladna', 'Bar'])
})
