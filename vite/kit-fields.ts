import { mendKit } from './rewrite-kit.ts'

/**
 * Builds each field from a third fewer components, since a dialog with a dozen of the kit's own fields opens slowly.
 * Nobody misses what is left out: the loading line while nothing loads, and the short animation of a message.
 */
export const kitFields = () =>
  mendKit('kit-fields', [
    ['loader', '|| _createVNode(VProgressLinear,', '|| props.active && _createVNode(VProgressLinear,'],
    [
      'VMessages',
      '_createVNode(MaybeTransition, {\n      "transition": props.transition,\n      "tag": "div",',
      '_createElementVNode("div", {',
    ],
    ['VMessages', '}, {\n      default: () => [props.active', '}, [props.active'],
    ['VMessages', ': message]))]\n    }));', ': message]))]));'],
    ['VFieldLabel', 'import { VLabel } from "../VLabel/index.js"', 'import "../VLabel/VLabel.css"'],
    ['VFieldLabel', '_createVNode(VLabel, {', '_createElementVNode("label", {'],
    ['VFieldLabel', "['v-field-label',", "['v-label v-field-label',"],
    ['VFieldLabel', '}, slots));', '}, slots.default?.()));'],
    ['VFieldLabel', 'createVNode as _createVNode', 'createElementVNode as _createElementVNode'],
  ])
