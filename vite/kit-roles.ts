import type { Plugin } from 'vite'

/** What the kit tells whoever hears a screen instead of sees it, put right: file, its words, ours. */
const mended: [file: string, from: string, to: string][] = [
  // A line or ring that only shows that something works has no value to tell; what is busy says so by `aria-busy`.
  ['VProgressLinear', "props.active ? 'false'", "props.active && !props.indeterminate ? 'false'"],
  [
    'VProgressCircular',
    '"role": "progressbar"',
    '"role": "progressbar", "aria-hidden": props.indeterminate || undefined',
  ],
  // A chip of a group is a button, and chosen or not.
  [
    'VChip',
    '"disabled": props.disabled || undefined,',
    `"disabled": props.disabled || undefined,
     "aria-disabled": props.disabled || undefined,
     ...(group && { "role": "button", "aria-pressed": group.isSelected.value }),`,
  ],
  // An icon with a name is there to be heard.
  ['VIcon', '"aria-hidden": !hasClick', '"aria-hidden": !hasClick && !attrs["aria-label"]'],
  // What is pressed is no entry of a list: such lists are groups.
  [
    'VListItem',
    '"role": role.value,',
    `"role": role.value === "listitem" && isClickable.value ? undefined : role.value,
     "onVnodeMounted": ({ el }) => isClickable.value && el.closest("[role=list]")?.setAttribute("role", "group"),`,
  ],
]

export const kitRoles = (): Plugin => ({
  name: 'kit-roles',
  enforce: 'pre',
  transform(code, id) {
    const found = mended.find(([file]) => id.includes(`/${file}.js`))
    if (!found) return null
    const [, from, to] = found
    if (!code.includes(from)) throw new Error(`The kit has changed: ${id} has no ${from}`)
    return code.replace(from, to)
  },
})
