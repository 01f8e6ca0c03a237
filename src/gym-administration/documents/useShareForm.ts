import { ref } from 'vue'
import { tellChange } from '@/core/changes'
import { useForm } from '@/core/form'
import { useUnsavedOnPage } from '@/core/unsaved'
import { useAttachments, type ShareType } from '@/store/attachments'

/**
 * With whom a document is shared. All documents have one form: what is typed stays until it is shared, so that a refusal
 * costs nothing.
 */
export function useShareForm() {
  const blank = {
    type: '' as ShareType | '',
    /** The client or the category; none are all clients. */
    shareable_id: null as number | null,
    name: '',
    description: '',
  }
  let documentId: number
  const form = useForm(blank, {
    save: ({ type, shareable_id, name, description }) =>
      useAttachments().share([
        documentId,
        type as ShareType,
        shareable_id,
        name,
        description,
        type !== 'public' && requiresSignature.value,
      ]),
  })
  /** Stays for the next document. */
  const requiresSignature = ref(false)
  /** Whoever types a name means one client, not all of them, in whichever document's menu. */
  const typedName = ref('')
  useUnsavedOnPage(() => ({
    changed: Boolean(form.values.name || form.values.description || typedName.value),
    saving: form.saving,
  }))

  return {
    form,
    requiresSignature,
    typedName,
    async share(id: number) {
      documentId = id
      if (!(await form.save())) return
      form.startNext()
      typedName.value = ''
      tellChange('done')
    },
  }
}
export type ShareForm = ReturnType<typeof useShareForm>
