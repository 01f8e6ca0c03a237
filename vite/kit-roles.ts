import { mendKit } from './rewrite-kit.ts'

/** Corrects what the kit tells screen readers. Each entry has the kit's file, its code, and the code to put there. */
const mended: [file: string, from: string, to: string][] = [
  ...['VSelect', 'VAutocomplete', 'VCombobox'].flatMap((file): [string, string, string][] => [
    // A field controls its list, not the menu around it. Without a label, the list has the name of its field.
    [file, '"aria-controls": ariaControls.value', '"aria-controls": ariaControls.value + "-list"'],
    [
      file,
      '"aria-labelledby": `${id.value}-label`',
      `"id": menuId.value + "-list",
       "aria-labelledby": props.label && id.value + "-label",
       "aria-label": props.label ? undefined : document.getElementById(id.value)?.getAttribute("aria-label")`,
    ],
    // The box beside a choice only shows whether it is chosen. Screen readers would find a second thing to press.
    [file, '"aria-hidden": true', '"inert": true'],
  ]),
  // A progress bar without a value tells screen readers nothing: the element that is busy has `aria-busy`.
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

export const kitRoles = () => mendKit('kit-roles', mended)
