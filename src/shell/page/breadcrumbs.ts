import { hasText, t } from '@/platform/texts'

interface Crumb {
  text: string
  href: string
  disabled: boolean
}

const languages = ['sk', 'cs', 'en']
/** Parts of an address that have no page of their own, and are left out. */
const silent = ['warehouse', 'stats', 'administration', 'locker-groups']

/** The trail above a page: a link for each part of its address. */
export function trailOf(path: string): Crumb[] {
  const pieces = path.split('/').slice(1)
  const trail: Crumb[] = []
  let href = '/'
  pieces.forEach((piece, index) => {
    if (!piece || languages.includes(piece)) return
    href += `${piece}/`
    if (silent.includes(piece)) return
    const key = `breadcrumbs.${piece}`
    trail.push({ text: hasText(key) ? t(key) : t('breadcrumbs.overview'), href: index ? href : '/', disabled: false })
  })
  if (trail.length) trail.at(-1)!.disabled = true
  return trail
}
