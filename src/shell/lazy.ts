import { until } from '@vueuse/core'
import { defineComponent, h, type Component } from 'vue'
import { isDrawn } from '@/core/drawn'
import { useLoad } from '@/core/load'
import { reloadForScript } from '@/core/version'
import { isMissingScript } from '@/platform/http'
import LoadFailed from './widgets/LoadFailed.vue'

export type Load<Content> = () => Promise<{ default: Content }>

/** Fetches a component's script once the first screen is there, and tries again by itself when that fails. */
export const useScript = <Content>(load: Load<Content>) =>
  useLoad(async () => (await until(isDrawn).toBe(true), await load()).default, {
    onFailure: (error) => isMissingScript(error) || console.error(error),
  })

/**
 * A component whose script is fetched when it is first shown. Meanwhile an empty element of the class `place` keeps its
 * room. If the script can't be fetched, a message says so there; `isSmall` leaves it out where it has no room.
 */
export function lazy<Content extends Component>(
  load: Load<Content>,
  { isSmall = false, place }: { isSmall?: boolean; place?: string } = {},
): Content {
  let content: Content | undefined
  return defineComponent({
    inheritAttrs: false,
    setup(_, { attrs, slots }) {
      const script = content ? undefined : useScript(load) // fetched once, though a list may show dozens of them
      const retry = async () => (await script!.load()) || reloadForScript(script!.failure)
      return () => {
        content ??= script?.data
        if (content) return h(content, attrs, slots)
        if (script?.failure && !isSmall) return h(LoadFailed, { onRetry: retry })
        return place ? h('i', { class: [place, attrs.class] }) : null
      }
    },
  }) as unknown as Content
}
