import { useTimeoutFn } from '@vueuse/core'
import { computed, ref, shallowRef } from 'vue'
import { useBus } from '@/platform/bus'
import { t } from '@/platform/texts'
import { runConfetti } from '../timeline/confetti'

/** A check-in as the kiosk reads it. */
export interface KioskBeep {
  user: {
    name: string
    user_id: number
    image: string | null
    profile_picture_public_path: string | null
    birthday?: unknown
  }
  inout: 'in' | 'out'
  status: string
  ticket_name: string | null
  ticket?: { type: 'enters' | 'period' | 'credit'; credit: number | string; fullCredit: number | string } | null
  rewards?: string[] | null
}

const PAUSE = 300
const DURATION = 7000

/** Greets whoever has just checked in or out, for a few seconds. */
export function useGreeting(onGreeting: () => void) {
  const beep = shallowRef<KioskBeep>()
  const isShown = ref(false)
  /** The title appears letter by letter. This is false for a moment before each greeting, to start that anew. */
  const isTyping = ref(false)

  const { start: hideLater, stop } = useTimeoutFn(() => (isShown.value = false), DURATION, { immediate: false })
  function greet(next: KioskBeep) {
    beep.value = next
    isShown.value = isTyping.value = true
    hideLater()
    if (next.user.birthday || next.rewards?.length) runConfetti()
    onGreeting()
  }
  const { start: greetSoon } = useTimeoutFn((next: KioskBeep) => greet(next), PAUSE, { immediate: false })
  useBus('notification:PipNotification', (push) => {
    if (!push.show_small_notification) return // an earlier check-in has changed, such as its bill
    isTyping.value = false
    greetSoon(push as unknown as KioskBeep)
  })

  const title = computed(() => {
    if (!beep.value || !isTyping.value) return '\u00a0'
    const { user, inout } = beep.value
    const greeting = user.birthday ? 'happy_birthday' : inout === 'in' ? 'welcome_back' : 'goodbye'
    return `${t(greeting)} ${user.name}`
  })
  return {
    beep,
    isShown,
    isTyping,
    title,
    hide() {
      stop()
      isShown.value = false
    },
  }
}
