import { ref } from 'vue'
import { tellChange } from '@/core/changes'
import { useForm } from '@/core/form'
import { useUnsavedOnPage } from '@/core/unsaved'
import { useAttachments, type ShareType } from '@/store/attachments'

/**
 * The form that shares a document. All documents use the same form, and what is typed stays until it is shared: so
 * nothing is lost when the service refuses it.
 */
export function useShareForm() {
  const blank = {
    type: '' as ShareType | '',
    /** The id of the client or the category. Null means all clients. */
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
  /** Isn't reset after sharing: the next document starts with the same choice. */
  const requiresSignature = ref(false)
  /**
   * What was typed to find a client. As long as there is a name, the document isn't shared with all clients, since one
   * client is meant.
   */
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
