import { computed, proxyRefs, ref } from 'vue'
import { useAction } from '@/core/action'
import { tellFailure } from '@/core/failures'
import { bus } from '@/platform/bus'
import { isRefusal, statusOf } from '@/platform/http'
import { t } from '@/platform/texts'
import type { Client } from '@/store/clients'
import { changeClient, checkClient } from '../changeClient'

const isSomebodyElses = (error: unknown) => statusOf(error) === 422
/** Which errors mean that a card isn't the client's. */
const refusals = { multisport: isRefusal, up_balansea: isSomebodyElses }

type Kind = keyof typeof refusals

export const hasBenefitCard = ({ tickets_with_foreign }: Pick<Client, 'tickets_with_foreign'>, kind: Kind) =>
  tickets_with_foreign.some((ticket) => ticket[kind])

type Request = (clientId: number, code: string) => Promise<unknown>

/**
 * Takes the code of a benefit card. If the client has no such card yet, it links the card to them; otherwise it tells
 * whether this is the linked one. In an outage nobody knows, so it then says only that something has failed.
 */
export function useBenefitCard(kind: Kind, client: () => Client, link: Request, test: Request) {
  const isOpen = ref(false)
  const isLinked = computed(() => hasBenefitCard(client(), kind))
  /** Another desk may have linked another card meanwhile, which must not be replaced or removed unseen. */
  const checkCard = () =>
    checkClient({ value: client() }, (now) => [`${t('card_number')} ${now[`${kind}_identifier_public`] ?? '-'}`])

  const check = useAction(
    async (code: string) => {
      await test(client().id, code)
      bus.emit('notifyActionSuccess', [[t('card_is_successfully_linked')]])
    },
    (error) => warn(error, refusals[kind](error), t('this_card_is_not_linked_to_a_client')),
  )
  const linking = useAction(
    async (code: string) => {
      await checkCard()
      await changeClient(link(client().id, code))
    },
    (error) => warn(error, isSomebodyElses(error), t('card_is_set_to_another_client')),
  )

  function warn(error: unknown, isRefused: boolean, refusal: string) {
    if (isRefused) bus.emit('notifyActionWarning', [[refusal]])
    else tellFailure(error)
  }

  return proxyRefs({
    isOpen,
    isLinked,
    checkCard,
    running: computed(() => check.running || linking.running),
    async take(code: string) {
      const isTest = isLinked.value
      const isDone = await (isTest ? check : linking).run(code)
      if (isDone || isTest) isOpen.value = false
    },
  })
}
