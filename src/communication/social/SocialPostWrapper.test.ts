/*
 * Checks the card of one post: liking it, showing who likes it, how its author appears, and what
 * moderators can do. `show` signs somebody in and mounts the card. Where the order of answers
 * matters, the faked service returns promises that the test resolves by hand, so an answer can
 * arrive late or bring a failure.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { useSession } from '@/core/session'
import { bus } from '@/platform/bus'
import type { SocialPost } from '@/store/social'
import type { User } from '@/store/users'
import { fakeService, type Reply } from '../../../tests/fakeService'
import SocialPostWrapper from './SocialPostWrapper.vue'

const jan = { name: 'Ján Kováč', gender: 'man' as const, profile_picture_public_path: null, tags: [] as string[] }
/**
 * Has one like, from Eva with id 3. The signed-in user has id 1, so the button starts unpressed
 * with a count of 1.
 */
const post: SocialPost = {
  id: 7,
  user_id: 40,
  user: jan,
  anonymous: false,
  public: true,
  type: 'question',
  text: '<p>Is it open?</p>',
  attachments: [],
  likes: [{ id: 3, name: 'Eva', image: null, profile_picture_public_path: null }],
  comments: [],
  comments_count: 0,
  reports: [],
  reports_count: 0,
  created_at: '2026-12-01 10:00:00',
}

function show(changes: Partial<SocialPost> = {}, type = 'owner') {
  // Signed in before mounting, since what the card offers depends on the type of the account.
  useSession().setUser({ id: 1, name: 'Zuzana', account: { id: 1, type } } as User)
  const card = mount(SocialPostWrapper, {
    props: { post: { ...post, ...changes } },
    attachTo: document.body,
    global: { stubs: { RouterLink: true } },
  })
  return { card, like: card.get('.like-button') }
}

it('takes back a like that the service never got', async () => {
  // Set only once the request is made, so it can't be called before the click.
  let reply!: (reply: Reply) => void
  fakeService({ 'POST api/v1/app/social/posts/7/like-dislike': () => new Promise((resolve) => (reply = resolve)) })
  const told = vi.fn()
  bus.on('notifyActionError', told)
  const { like } = show()
  const state = () => [like.text(), like.attributes('aria-pressed')]
  expect(state()).toEqual(['I like it (1)', 'false'])

  await like.trigger('click')
  await flushPromises()
  // The request is still open here: the card counts the like before the service has confirmed it.
  expect(state(), 'it shows at once').toEqual(['I like it (2)', 'true'])
  reply('silence')
  await flushPromises()
  expect(state()).toEqual(['I like it (1)', 'false'])
  expect(told).toHaveBeenCalledOnce()
})

it('keeps a new like when an answer arrives that was asked for before it', async () => {
  const replies: ((reply: Reply) => void)[] = []
  const likes = [...post.likes!, { id: 1, name: 'Zuzana', image: null, profile_picture_public_path: null }]
  fakeService({
    'GET api/v1/app/social/posts/7': () => new Promise((resolve) => replies.push(resolve)),
    'POST api/v1/app/social/posts/7/like-dislike': { data: { likes } },
  })
  const { like } = show()
  // This reload is asked for before the like, and its answer is held back until the like has been
  // confirmed.
  bus.emit('reloadSocialPost-7')
  await flushPromises()
  await like.trigger('click')
  await flushPromises()
  // The late answer still has Eva's like alone. Taking it over would set the count back to 1.
  replies[0]!({ data: { social_post: post } })
  await flushPromises()
  expect(like.text()).toBe('I like it (2)')
})

it('shows who likes a post while Space is held down, without liking it', async () => {
  const sent = fakeService({})
  const shown = vi.fn()
  bus.on('showBottomLikesWrapper', shown)
  const { like } = show()
  await like.trigger('keydown', { key: ' ' })
  // A held key sends more keydown events with `repeat` set. Several of them must still open the
  // list only once.
  for (const repeat of [true, true]) await like.trigger('keydown', { key: ' ', repeat })
  await like.trigger('keyup', { key: ' ' })
  await like.trigger('click') // which the browser adds
  expect(shown).toHaveBeenCalledExactlyOnceWith([post.id])
  // The click that ends a long press must not count as a like, so no request may go out.
  expect(sent).toEqual([])
})

it('likes nothing without a network', async () => {
  const sent = fakeService({})
  const connect = (isConnected: boolean) => {
    // The value comes from this getter; the event below only signals that it has changed, which is
    // why it is the same in both directions.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isConnected)
    window.dispatchEvent(new Event('online'))
  }
  // Runs even if an expectation fails, so that later tests don't start offline.
  onTestFinished(() => connect(true))
  connect(false)
  const { like } = show()
  await like.trigger('click')
  await flushPromises()
  expect([like.attributes('aria-pressed'), sent.length]).toEqual(['false', 0])
})

// The anonymous post still carries its user, so the name must be withheld by the card itself.
it.each([
  ['of somebody unknown', { anonymous: true }, ['Unknown gymnast', false]],
  ['of somebody who may not post', { user: { ...jan, tags: ['permanent_block'] } }, ['Ján Kováč', true]],
  ['that was reported', { reports_count: 2 }, ['Ján Kováč', true]],
  ['of somebody who was deleted', { user: null }, ['-', false]],
])('shows a post %s', (_, changes, [name, isBlack]) => {
  const { card } = show(changes)
  expect(card.get('.post-author strong').text()).toBe(name)
  expect(card.classes('post-suspect')).toBe(isBlack)
  expect(card.find('[aria-label="Action"]').exists()).toBe(true)
})

it.each<[string, string, string, Partial<SocialPost>]>([
  ['a colleague has hidden the post already', 'Hide post', 'post-hidden', { public: false }],
  [
    'the author was blocked from another post',
    'Block the client from contributing',
    'post-suspect',
    { user: { ...jan, tags: ['permanent_block'] } },
  ],
])('changes nothing if %s', async (_, command, mark, changes) => {
  // The card is mounted with the old post, while the service already has the changed one. The
  // command has to fetch the post first to notice that nothing is left to do.
  const sent = fakeService({ 'GET api/v1/app/social/posts/7': { data: { social_post: { ...post, ...changes } } } })
  const { card } = show()
  await card.get('[aria-label="Action"]').trigger('click')
  // Searched in the document, because the menu is rendered outside the card.
  const item = [...document.querySelectorAll<HTMLElement>('.v-list-item')].find((one) => one.textContent === command)!
  item.click()
  await flushPromises()
  expect(sent.filter(({ call }) => !call.startsWith('GET'))).toEqual([])
  // The card also takes over the state it has fetched, instead of keeping the old look.
  expect(card.classes()).toContain(mark)
})

it('leaves moderation to owners', () => {
  expect(show({}, 'manager').card.find('[aria-label="Action"]').exists()).toBe(false)
  expect(show().card.find('[aria-label="Action"]').exists()).toBe(true)
})
