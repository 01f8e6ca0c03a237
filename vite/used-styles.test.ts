/*
 * Runs a small stylesheet through `dropUnused` and compares the class names left in it, in order.
 */
import { expect, it } from 'vitest'
import { dropUnused } from './used-styles'

const classesOf = (css: string) => [...css.matchAll(/(?<=[\s,])\.([\w-]+)/g)].map(([, name]) => name)

it('keeps the helper classes that scripts name or put together, and all rules of other layers', () => {
  const words = new Set(['ma-2', 'd-md-block', 'bg-', 'grey', 'fade-transition'])
  const css = `@layer vuetify-final {
  .dialog-enter-active {
    opacity: 0;
  }
}
@layer vuetify-utilities.helpers {
  .ma-2 {
    margin: 8px !important;
  }
  .ma-3 {
    margin: 12px !important;
  }
  .bg-grey {
    background: grey;
  }
  .bg-red, .grey {
    background: red;
  }
  .bg-red .grey {
    color: red;
  }
  @media (min-width: 960px) {
    .d-md-block {
      display: block !important;
    }
    .d-md-none {
      display: none !important;
    }
  }
}
`
  // `bg-grey` stays because `bg-` and `grey` are both words. One used selector keeps `.bg-red,
  // .grey`, but `.bg-red .grey` needs both classes and goes, since `red` is no word.
  expect(classesOf(dropUnused(css, words))).toEqual([
    'dialog-enter-active',
    'ma-2',
    'bg-grey',
    'bg-red',
    'grey',
    'd-md-block',
  ])
})
