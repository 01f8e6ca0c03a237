import { defineComponent, h, watch, type Component } from 'vue'
import { tellFailure } from '@/core/failures'
import { reloadForScript } from '@/core/version'
import { awaitDialog, early, type Events } from '@/platform/bus'
import { useScript, type Load } from './lazy'

/**
 * A dialog whose script is fetched after the screen that opens it. If that fails, a press on the button shows a
 * message, and the next press tries again, at last by loading the client anew. Give the events that open the dialog: it
 * then also opens for an event that came before its script.
 */
export function lazyDialog<Content extends Component>(load: Load<Content>, ...events: (keyof Events)[]): Content {
  awaitDialog(events)
  return defineComponent({
    inheritAttrs: false,
    setup(_, { attrs, slots }) {
      const script = useScript(load)
      let hasFailed = false

      async function fetchNow() {
        if (script.data) return
        try {
          await load()
          script.load()
        } catch (error) {
          tellFailure(error)
          ;(attrs['onUpdate:modelValue'] as ((isOpen: boolean) => void) | undefined)?.(false)
          if (hasFailed) reloadForScript(error)
          hasFailed = true
        }
      }
      watch(
        () => events.map((event) => early.get(event)),
        (asked) => asked.some(Boolean) && fetchNow(),
      )
      watch(
        () => attrs.modelValue,
        (isOpen) => isOpen && fetchNow(),
        { immediate: true },
      )
      return () => (script.data ? h(script.data, attrs, slots) : null)
    },
  }) as unknown as Content
}
