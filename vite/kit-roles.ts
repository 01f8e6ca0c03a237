import { rewriteKit } from './rewrite-kit.ts'

/** Corrects what the kit tells screen readers: the file, its words, and ours. */
const mended: [file: string, from: string, to: string][] = [
  // A line or ring without a value has nothing to tell: what is busy says so itself, by `aria-busy`.
  ['VProgressLinear', "props.active ? 'false'", "props.active && !props.indeterminate ? 'false'"],
  [
    'VProgressCircular',
    '"role": "progressbar"',
    '"role": "progressbar", "aria-hidden": props.indeterminate || undefined',
  ],
  // A chip that can be chosen is a button, and has to tell whether it is chosen.
  [
    'VChip',
    '"disabled": props.disabled || undefined,',
    `"disabled": props.disabled || undefined,
     "aria-disabled": props.disabled || undefined,
     ...(group && { "role": "button", "aria-pressed": group.isSelected.value }),`,
  ],
  // An icon that has a name must not be hidden from screen readers.
  ['VIcon', '"aria-hidden": !hasClick', '"aria-hidden": !hasClick && !attrs["aria-label"]'],
  // Entries that can be pressed are buttons or links. A list may not hold those directly, so it becomes a group.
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
