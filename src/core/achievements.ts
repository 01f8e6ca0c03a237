import { hasText, t } from './texts'

const textOr = (key: string, fallback: string) => (hasText(key) ? t(key) : fallback)

/** "50_visits" as "50 visits". */
export function achievementNameIntoLocalized({ name }: { name: string }): string {
  const [count = '', ...rest] = name.split('_')
  const kind = rest.join('_')
  return kind ? `${count} ${textOr(`achievements_list._${kind}`, kind)}` : name
}

export const specialAchievementNameIntoLocalized = ({ name }: { name: string }) =>
  textOr(`achievements_list.${name}`, name)
