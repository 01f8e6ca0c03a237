/*
 * Draws a provider's one-letter mark, hidden from screen readers because the letter alone says
 * little.
 */
import { h, type FunctionalComponent } from 'vue'
import './benefit-mark.css'

/** The sign of a benefit card's provider. */
const BenefitMark: FunctionalComponent<{ provider: 'multisport' | 'upBalansea' }> = ({ provider }) =>
  h('b', { class: `benefit-mark benefit-${provider}`, 'aria-hidden': true }, provider === 'multisport' ? 'M' : 'U')
// Without this declaration Vue would pass on just class, style and listeners to the element.
BenefitMark.props = ['provider']

export default BenefitMark
