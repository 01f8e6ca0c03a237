import { h, type FunctionalComponent } from 'vue'
import { canOpen } from '@/areas'
import { bus } from '@/platform/bus'
import { t } from '@/platform/texts'
import PlainButton from '@/shell/widgets/PlainButton'

const look = { size: 'small', variant: 'outlined' } as const

interface LockerProps {
  /** The menu opens beside the element of this id. */
  id: string
  client: { id: number; name: string }
  locker: { group: number; gender: 'man' | 'woman'; number: number }
}

/** Offers a client who is in the gym another locker. */
export const LockerButton: FunctionalComponent<LockerProps> = ({ id, client, locker }) => {
  const { group, gender, number } = locker
  const ask = () => bus.emit('showLockerChangeMenu', [client.id, client.name, group, gender, number, `#${id}`])
  return canOpen('showLockerChangeMenu')
    ? h(PlainButton, { ...look, id, onClick: ask }, () => t('change_locker'))
    : null
}
LockerButton.props = ['id', 'client', 'locker']

/** The button for the bill of a visit. The parent opens the bill at `@click`. */
export const BillButton: FunctionalComponent = () =>
  canOpen('showGlobalProducts') ? h(PlainButton, look, () => t('update_products')) : null
BillButton.props = []
