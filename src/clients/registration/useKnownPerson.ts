import { useDebounceFn } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import { useClients } from '@/store/clients'
import type { NewClientValues } from './clientForm'
import { isMadeUp } from '../identity'

interface Person {
  name: string
  email?: string | null
  uuid: string | null
}
export interface FranchiseClient {
  user: { name: string; email: string | null }
  card_number: string | null
  uuid: string | null
}

const TYPING = 300

/**
 * Finds out whether a new client is known already: by the e-mail address anywhere in the service, by the name in the
 * gym's franchise. It fills the form with the person's data, and takes them out again when somebody else is typed,
 * unless they were changed since.
 */
export function useKnownPerson(values: NewClientValues, isFranchise: () => boolean) {
  const clients = useClients()
  /** What the person was found by. */
  const foundBy = ref<'email' | 'name' | null>(null)
  const matches = shallowRef<FranchiseClient[]>([])
  const checkingEmail = ref(false)
  const searchingName = ref(false)
  let filledIn: Partial<Person> = {}
  /**
   * Who was found last, and by which text. After a typing mistake, or a scan into the field, the same text finds them.
   */
  let latest: { by: 'email' | 'name'; text: string; person: Person } | undefined
  let typedName = ''

  function fillIn(by: 'email' | 'name', person: Person) {
    typedName = values.name
    values.name = person.name
    if (by === 'name') values.email = person.email ?? ''
    const hasCard = Boolean(values.uuid || values.card_number)
    if (!hasCard) values.uuid = person.uuid && !isMadeUp(person.uuid) ? person.uuid : null
    filledIn = { name: person.name, email: by === 'name' ? values.email : null, uuid: hasCard ? null : values.uuid }
    foundBy.value = by
    latest = { by, text: values[by], person }
  }

  function fillInAgain(by: 'email' | 'name') {
    if (!values[by]) latest = undefined // somebody else may have the same name
    if (latest?.by !== by || latest.text !== values[by]) return false
    fillIn(by, latest.person)
    return true
  }

  function takeOut() {
    if (!foundBy.value) return
    if (foundBy.value === 'email' && values.name === filledIn.name) values.name = typedName
    if (filledIn.email && values.email === filledIn.email) values.email = ''
    if (filledIn.uuid && values.uuid === filledIn.uuid) values.uuid = null
    foundBy.value = null
  }

  const checkEmail = useDebounceFn(async () => {
    const { email } = values
    if (!email || foundBy.value) return
    checkingEmail.value = true
    const answer = await clients.checkEmailForClientExistence([email]).catch(() => undefined)
    if (email !== values.email || foundBy.value) return // typed on, or found by name meanwhile
    checkingEmail.value = false
    const person = answer?.data.client
    if (person?.user?.name) fillIn('email', { name: person.user.name, uuid: person.uuid })
  }, TYPING)

  const searchName = useDebounceFn(async () => {
    const { name } = values
    if (!name || foundBy.value || !isFranchise()) return
    searchingName.value = true
    const answer = await clients.checkNameForClientExistenceInFranchise([name]).catch(() => undefined)
    if (name !== values.name || foundBy.value) return
    searchingName.value = false
    if (answer) matches.value = answer.data.clients
  }, TYPING)

  return {
    get foundBy() {
      return foundBy.value
    },
    get matches() {
      return matches.value
    },
    get checkingEmail() {
      return checkingEmail.value
    },
    get searchingName() {
      return searchingName.value
    },

    typeEmail(text: string | null) {
      takeOut()
      values.email = text ?? ''
      checkingEmail.value = false
      if (!fillInAgain('email')) checkEmail()
    },

    typeName(text: string | null) {
      if (foundBy.value === 'name') takeOut()
      values.name = text ?? ''
      searchingName.value = false
      if (!text) matches.value = []
      if (!fillInAgain('name')) searchName()
    },

    pick({ user, uuid }: FranchiseClient) {
      takeOut()
      matches.value = []
      checkingEmail.value = searchingName.value = false
      fillIn('name', { ...user, uuid })
    },
  }
}
