import { expect, test } from 'vitest'
import { webAddress } from './sites'

test.each([
  ['https://gym.example/price?a=1', 'https://gym.example/price?a=1'],
  [' http://gym.example ', 'http://gym.example/'],
  ['www.gym.example/team', 'https://www.gym.example/team'],
  ['gym.example:8080', 'https://gym.example:8080/'],
  ['javascript:alert(1)', undefined],
  ['java\nscript:alert(1)', undefined],
  ['data:text/html,<script>alert(1)</script>', undefined],
  ['mailto:reception@gym.example', undefined],
  ['none yet, they are building it', undefined],
  ['', undefined],
  [null, undefined],
])('%j leads to %s', (typed, address) => expect(webAddress(typed)).toBe(address))
