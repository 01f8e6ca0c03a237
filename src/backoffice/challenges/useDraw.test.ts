import { expect, it } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import type { ChallengeParticipant } from '@/store/admin/challenges'
import { inOrder } from './draw'
import { useDraw } from './useDraw'

const person = (client_id: number, reward_eligible: number) =>
  ({ client_id, connectable: { reward_eligible } }) as ChallengeParticipant
const everybody = [person(1, 0), person(2, 1), person(3, 2), person(4, 1), person(5, 0)]

function start() {
  const participants = shallowRef(inOrder(everybody))
  const draw = useDraw(() => participants.value)
  const shown = () => draw.shown.value.map(({ client_id }) => client_id)
  const among = (is: (one: ChallengeParticipant, place: number) => boolean) =>
    draw.shown.value.filter(is).map(({ client_id }) => client_id)
  return { participants, ...draw, ids: shown, among }
}

it('shows by the typed count how many will win, before anybody is drawn', () => {
  const { countText, ids, among, hasGift, isLeftOut, isDrawn } = start()
  expect([ids(), among(hasGift), among(isLeftOut)]).toEqual([[3, 2, 4, 1, 5], [], []])
  countText.value = ' 2 ľudia'
  expect([among(hasGift), among(isLeftOut), among(isDrawn)]).toEqual([[3, 2], [4, 1, 5], []])
})

it.each([
  ['2', 2, 2],
  ['99', 3, 2],
  ['0', 0, 2],
  ['-1', 0, 2],
  ['dvaja', 0, 0],
])('draws with %j %i of those who can win, and fades %i others', (text, drawn, faded) => {
  const { countText, draw, winners, ids, among, isLeftOut } = start()
  countText.value = text
  draw()
  const names = winners.value!.map(({ client_id }) => client_id)
  expect(new Set(names).size).toBe(drawn)
  expect([2, 3, 4]).toEqual(expect.arrayContaining(names))
  expect(ids()).toEqual([...names, 1, 5])
  expect(among(isLeftOut)).toHaveLength(faded)
})

it('leaves the gifts with those drawn, wherever a reload puts them', async () => {
  const { countText, draw, winners, participants, ids, among, isDrawn, hasGift } = start()
  countText.value = '1'
  draw()
  const [{ client_id }] = winners.value as [ChallengeParticipant]
  participants.value = inOrder([person(6, 2), ...everybody])
  await nextTick()
  expect(ids()).toEqual([6, 3, 2, 4, 1, 5])
  expect([among(isDrawn), among(hasGift)]).toEqual([[client_id], [client_id]])
})
