import { refAutoReset } from '@vueuse/core'
import { computed, shallowRef, watch, type Ref } from 'vue'
import { useAction } from '@/core/action'
import { useLoad } from '@/core/load'
import { useSession } from '@/core/session'
import { useSocial, type SocialPost, type SocialUser } from '@/store/social'
import { answerOf } from './answer'

/** Loads a post of the feed anew when it has changed, and lets the signed-in person like it. */
export function usePost(post: Ref<SocialPost>) {
  const store = useSocial()
  const session = useSession()

  const asked = shallowRef<object>()
  const newer = useLoad(async () => (await answerOf(store.getSocialPost([post.value.id]))).social_post, {
    question: () => asked.value,
  })
  watch(
    () => newer.data,
    (next) => next && (post.value = next),
    { flush: 'sync' },
  )

  const isMine = ({ id }: SocialUser) => session.user && id === session.user.id
  const isLiked = computed(() => post.value.likes?.some(isMine) ?? false)
  const isJustLiked = refAutoReset(false, 1000)
  /** Setting `newer.data` also makes sure that an answer which is on its way, without this like, doesn't undo it. */
  const setLikes = (likes?: SocialUser[]) => (newer.data = { ...post.value, likes })

  /** The like shows at once, and disappears again if it fails. */
  const liking = useAction(async () => {
    const former = post.value.likes
    isJustLiked.value = !isLiked.value
    if (isLiked.value) setLikes(former?.filter((one) => !isMine(one)))
    else if (session.user) setLikes([...(former ?? []), session.user])
    try {
      setLikes((await answerOf(store.likeDislikePost([post.value.id]))).likes)
    } catch (error) {
      setLikes(former)
      throw error
    }
  })

  return {
    get loading() {
      return newer.loading
    },
    reload: () => void (asked.value = {}),
    get isLiked() {
      return isLiked.value
    },
    get isJustLiked() {
      return isJustLiked.value
    },
    liking,
  }
}
