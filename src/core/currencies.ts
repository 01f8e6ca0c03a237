import type { Option } from './options'

const codes = `AED AFN ALL AMD ANG AOA ARS AUD AWG AZN BAM BBD BDT BGN BHD BIF BMD BND BOB BRL BSD BTC BTN BWP BYN BZD
  CAD CDF CHF CLF CLP CNH CNY COP CRC CUC CUP CVE CZK DJF DKK DOP DZD EGP ERN ETB EUR FJD FKP GBP GEL GGP GHS GIP GMD
  GNF GTQ GYD HKD HNL HRK HTG HUF IDR ILS IMP INR IQD IRR ISK JEP JMD JOD JPY KES KGS KHR KMF KPW KRW KWD KYD KZT LAK
  LBP LKR LRD LSL LYD MAD MDL MGA MKD MMK MNT MOP MRU MUR MVR MWK MXN MYR MZN NAD NGN NIO NOK NPR NZD OMR PAB PEN PGK
  PHP PKR PLN PYG QAR RON RSD RUB RWF SAR SBD SCR SDG SEK SGD SHP SLL SOS SRD SSP STD STN SVC SYP SZL THB TJS TMT TND
  TOP TRY TTD TWD TZS UAH UGX USD UYU UZS VEF VES VND VUV WST XAF XAG XAU XCD XDR XOF XPD XPF XPT YER ZAR ZMW ZWL`

/** The names of currencies that the browser doesn't know, or names differently. */
const ownNames: Record<string, string> = {
  BTC: 'Bitcoin',
  CLF: 'Chilean Unit of Account (UF)',
  CNH: 'Chinese Yuan (Offshore)',
  CZK: 'Česká Koruna',
  GBP: 'British Pound Sterling',
  GGP: 'Guernsey Pound',
  IMP: 'Manx pound',
  JEP: 'Jersey Pound',
  STD: 'São Tomé and Príncipe Dobra (pre-2018)',
  STN: 'São Tomé and Príncipe Dobra',
  USD: 'United States Dollar',
  VEF: 'Venezuelan Bolívar Fuerte (Old)',
  VES: 'Venezuelan Bolívar Soberano',
  XAG: 'Silver Ounce',
  XAU: 'Gold Ounce',
  XPD: 'Palladium Ounce',
  XPT: 'Platinum Ounce',
}

/** The currencies that a gym can choose, with their English names. */
export function currencies(): Option[] {
  const names = new Intl.DisplayNames('en', { type: 'currency' })
  return codes.split(/\s+/).map((code) => ({ value: code, title: ownNames[code] ?? names.of(code) ?? code }))
}
