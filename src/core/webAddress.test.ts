import { expect, it } from 'vitest'
import { webAddress } from './webAddress'

it.each([
  ['https://gym.example/friend', 'https://gym.example/friend'],
  ['HTTP://gym.example', 'HTTP://gym.example'],
  [' gym.example/friend?from=app ', 'https://gym.example/friend?from=app'],
  ['gym.example:8080', 'https://gym.example:8080'],
  ['javascript:alert(1)', undefined],
  ['java\nscript:alert(1)', undefined],
  ['\u0001javascript:alert(1)', undefined],
  ['data:text/html,<script>', undefined],
  ['two words', undefined],
  ['', undefined],
  [null, undefined],
])('%j leads to %j', (typed, address) => expect(webAddress(typed)).toBe(address))
