import { isAxiosError } from 'axios'
import { http } from '@/platform/http'
import { t } from '@/platform/texts'
import { Refusal } from './failures'

/**
 * Somebody picks a file, corrects it and picks it again: for the browser nothing has changed, and nothing would happen.
 * So each press on a file field forgets the former file.
 */
export const forgetPickedFiles = () =>
  document.addEventListener(
    'click',
    ({ target }) => {
      if (target instanceof HTMLInputElement && target.type === 'file') target.value = ''
    },
    { capture: true },
  )

const canBeRead = (value: FormDataEntryValue) =>
  typeof value === 'string' ||
  value.arrayBuffer().then(
    ({ byteLength }) => byteLength === value.size,
    () => false,
  )

/**
 * A file that was changed after it was picked can't be read any more. The browser calls that a network error. Firefox
 * reads it all the same, but sends its former length along, so that the service may also refuse a part of it.
 */
http.interceptors.response.use(undefined, async (error: unknown) => {
  const sent: unknown = isAxiosError(error) && error.config?.data
  const areReadable = sent instanceof FormData ? await Promise.all([...sent.values()].map(canBeRead)) : []
  throw areReadable.includes(false) ? new Refusal(t('file_has_changed_choose_it_again')) : error
})
