import { rewriteKit } from './rewrite-kit.ts'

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

const words = mended.map(([, from]) => from)

export const kitRoles = () =>
  rewriteKit('kit-roles', words, (code, id, found) => {
    const [, from, to] = mended.find(([file]) => id.includes(`/${file}.js`)) ?? []
    if (!from || !to || !code.includes(from)) return null
    found(from)
    return code.replace(from, to)
  })
