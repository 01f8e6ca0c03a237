import { counted, hasText, t, type Noun } from '@/platform/texts'

const isNoun = (kind: string): kind is Noun => hasText(`counted.${kind}.many`)

/** "50_visits" as "50 visits". */
export function achievementNameIntoLocalized({ name }: { name: string }): string {
  const [count = '', ...rest] = name.split('_')
  const kind = rest.join('_')
  if (isNoun(kind)) return counted(Number(count), kind)
  return kind ? `${count} ${kind}` : name
}

export function specialAchievementNameIntoLocalized({ name }: { name: string }): string {
  const key = `achievements_list.${name}`
  return hasText(key) ? t(key) : name
}
