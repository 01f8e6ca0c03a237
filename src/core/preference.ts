import { computed, ref, type Ref } from 'vue'
import { storage } from '@/platform/storage'

/** A choice that the device remembers: `const isExpanded = usePreference('panelsExpanded', true)`. */
export function usePreference<Value>(key: string, usual: Value): Ref<Value> {
  const current = ref(storage.get<Value>(key) ?? usual) as Ref<Value>
  return computed({
    get: () => current.value,
    set: (value) => (current.value = storage.set(key, value)),
  })
}
