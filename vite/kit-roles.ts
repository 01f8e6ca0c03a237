import type { Plugin } from 'vite'

/**
 * What the kit doesn't tell whoever hears a screen: that a chip of a group is a button, and chosen. And what it tells too
 * much: lines and rings that only show that something works have a role that needs a name and a value.
 */
const mended: [file: RegExp, from: string, to: string][] = [
  [
    /\/VProgress(Linear|Circular)\.js/,
    '"role": "progressbar"',
    '"role": props.indeterminate ? undefined : "progressbar"',
  ],
  [
    /\/VChip\.js/,
    '"disabled": props.disabled || undefined,',
    `"disabled": props.disabled || undefined,
     "aria-disabled": props.disabled || undefined,
     ...(group && { "role": "button", "aria-pressed": group.isSelected.value }),`,
  ],
]

export const kitRoles = (): Plugin => ({
  name: 'kit-roles',
  enforce: 'pre',
  transform(code, id) {
    const found = mended.find(([file]) => file.test(id))
    return found ? code.replace(found[1], found[2]) : null
  },
})
