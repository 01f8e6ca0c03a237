/*
 * Checks a draw through the marks that its rows get. `start()` sorts five people, of whom 2, 3 and
 * 4 can win, and hands them over as a getter, so a test can replace the list as a reload would.
 * The winners come at random, so expectations after a draw build on the ids that were drawn.
 */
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
  const idsWhere = (is: (one: ChallengeParticipant, place: number) => boolean) =>
    draw.shown.value.filter(is).map(({ client_id }) => client_id)
  return { participants, ...draw, ids: shown, idsWhere }
}

it('marks as many rows as there will be winners, before anybody is drawn', () => {
  const { countText, ids, idsWhere, hasGift, isLeftOut, isDrawn } = start()
  expect([ids(), idsWhere(hasGift), idsWhere(isLeftOut)]).toEqual([[3, 2, 4, 1, 5], [], []])
  // Leading space and trailing words are ignored, so this counts as 2: places 0 and 1 get a gift.
  countText.value = ' 2 ľudia'
  expect([idsWhere(hasGift), idsWhere(isLeftOut), idsWhere(isDrawn)]).toEqual([[3, 2], [4, 1, 5], []])
})

// "99" is cut to the three who can win and "-1" is raised to 0. "dvaja" gives no count at all, so
// nobody is drawn and, unlike with "0", nobody fades either.
it.each([
  ['2', 2, 2],
  ['99', 3, 2],
  ['0', 0, 2],
  ['-1', 0, 2],
  ['dvaja', 0, 0],
])('draws with %j %i of those who can win, and fades %i others', (text, drawn, faded) => {
  const { countText, draw, winners, ids, idsWhere, isLeftOut } = start()
  countText.value = text
  draw()
  const names = winners.value!.map(({ client_id }) => client_id)
  expect(new Set(names).size).toBe(drawn)
  expect([2, 3, 4]).toEqual(expect.arrayContaining(names))
  // Those who could win but weren't drawn drop out of the rows.
  expect(ids()).toEqual([...names, 1, 5])
  expect(idsWhere(isLeftOut)).toHaveLength(faded)
})

it('leaves the gifts with the drawn people when a reload changes their places', async () => {
  const { countText, draw, winners, participants, ids, idsWhere, isDrawn, hasGift } = start()
  countText.value = '1'
  draw()
  const [{ client_id }] = winners.value as [ChallengeParticipant]
  participants.value = inOrder([person(6, 2), ...everybody])
  // The watcher copies the new list into `shown` only on the next flush.
  await nextTick()
  expect(ids()).toEqual([6, 3, 2, 4, 1, 5])
  // Person 6 now has the first place, but after a draw the gift goes by `client_id`.
  expect([idsWhere(isDrawn), idsWhere(hasGift)]).toEqual([[client_id], [client_id]])
})
