import { existsSync } from 'node:fs'
import { chromium, type Page, type Request } from '@playwright/test'
import { createService } from '../service/server'
import { signIn } from './journey'
import { open, screensOf } from './screens'

/**
 * Lets gremlins loose on one screen after the other, who press, type and scroll without sense, and tells what they broke:
 * `npx tsx tests/gremlins.ts owner 7 60` with who is signed in, a seed for their choices, and for how many minutes. More
 * words choose screens by a part of their address.
 */
const [who = 'owner', seed = '1', minutes = '60', ...only] = process.argv.slice(2)
const SECONDS = 30
const client = process.env.CLIENT ?? 'dist'

/** The calls by POST that change nothing, and so may be sent twice. */
const ASKS = /\/(all|filter|index|check|preview|validate|stats|list)\b|\/orders\?/

/** Messages of the browser about failed requests, which are reported on their own, and about broken connections. */
const KNOWN = /^(Failed to load resource|WebSocket )/

/** The service refuses the settings to staff who aren't owners, and the page tells them so: this is no finding. */
const FOR_OWNERS = /\/owner\/settings$/

const findings = new Map<string, number>()
let screen = ''
let page: Page
const actions: string[] = []
function report(finding: string) {
  const times = (findings.get(finding) ?? 0) + 1
  findings.set(finding, times)
  if (times === 1) console.log(`\n${screen}, at ${page.url()}: ${finding}\n    ${actions.slice(-6).join('\n    ')}`)
}
/** What the service refused. Somebody has to read this list for refusals that a form should have prevented. */
const refusals = new Set<string>()

/** What the gremlins do in the page until they are stopped. */
function unleash([seed, seconds]: number[]) {
  const { gremlins } = window as unknown as { gremlins: any } // eslint-disable-line @typescript-eslint/no-explicit-any
  const randomizer = new gremlins.Chance(seed)
  const tell = (action: string, element: Element) =>
    console.debug(`gremlin ${action} ${element.outerHTML.replace(/\s+/g, ' ').slice(0, 160)}`)
  const isOnTop = (element: Element, x: number, y: number) => {
    const top = document.elementFromPoint(x, y)
    return top && (element.contains(top) || top.contains(element))
  }
  /** Mostly the middle of something to press in the newest dialog or menu, or on the page, else anywhere. */
  const positionSelector = () => {
    const open = [...document.querySelectorAll('.v-overlay--active > .v-overlay__content')].at(-1)
    const part = randomizer.bool({ likelihood: 90 }) ? (open ?? document.querySelector('main')) : undefined
    const things = randomizer.bool({ likelihood: 85 })
      ? [...(part ?? document).querySelectorAll('button, a, input, [role], [tabindex], label, tr')]
      : []
    for (let tries = 0; things.length && tries < 30; tries++) {
      const thing: Element = randomizer.pickone(things)
      const { x, y, width, height } = thing.getBoundingClientRect()
      const middle = [x + width / 2, y + height / 2] as const
      if (width && height && isOnTop(thing, ...middle)) return middle
    }
    return [randomizer.natural({ max: innerWidth - 1 }), randomizer.natural({ max: innerHeight - 1 })]
  }
  const canClick = (element: Element) => {
    if (element.closest(':disabled')) return false
    tell('presses', element)
    return true
  }
  /** Double-clicks with the same events as a browser. */
  const doubleClicker = () => async () => {
    const [clientX, clientY] = positionSelector()
    for (const detail of [1, 2]) {
      const element = document.elementFromPoint(clientX!, clientY!)
      if (!element || element.closest(':disabled')) return
      tell(`presses (${detail})`, element)
      const event = { bubbles: true, cancelable: true, composed: true, view: window, clientX, clientY, detail }
      for (const kind of ['mousedown', 'mouseup', 'click']) element.dispatchEvent(new MouseEvent(kind, event))
      await new Promise((resolve) => setTimeout(resolve, 120))
    }
  }
  const fill = (element: HTMLInputElement) => {
    const text = randomizer.pickone([
      ...[
        '',
        ' ',
        '0',
        '1',
        '5',
        '12,5',
        '-3',
        '99999999999',
        '7:30',
        '24.12.2026',
        '31.2.2026',
        'Anna',
        'Ľubica Žáková',
      ],
      ...[
        '<b>x</b>',
        '%',
        "'",
        '\\',
        '🦖',
        'x'.repeat(300),
        'anna@kavoro.example',
        'www.kavoro.example',
        '+421920123456',
      ],
    ])
    element.focus()
    element.value = text
    element.dispatchEvent(new InputEvent('input', { bubbles: true, inputType: 'insertText', data: text }))
    element.dispatchEvent(new Event('change', { bubbles: true }))
    tell(`types "${text.slice(0, 30)}" into`, element)
  }
  const canFillElement = (element: HTMLInputElement) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    const isOpen = !element.disabled && !element.readOnly && isOnTop(element, x + width / 2, y + height / 2)
    return isOpen && !['checkbox', 'radio', 'file'].includes(element.type)
  }
  const showAction = undefined
  const { clicker, formFiller, toucher, scroller, typer } = gremlins.species
  const horde = gremlins.createHorde({
    randomizer,
    species: [
      clicker({
        positionSelector,
        canClick,
        showAction,
        clickTypes: ['click', 'click', 'click', 'mouseover'],
      }),
      formFiller({ elementMapTypes: { 'input, textarea': fill }, canFillElement, showAction }),
      doubleClicker,
      toucher({ showAction }),
      scroller({ showAction }),
      typer({ showAction }),
    ],
    mogwais: [],
    strategies: [
      gremlins.strategies.distribution({ distribution: [0.5, 0.25, 0.1, 0.05, 0.05, 0.05], delay: 20, nb: 1e6 }),
    ],
  })
  setTimeout(horde.stop, seconds! * 1000)
  return horde.unleash()
}

const sleep = (seconds: number) => new Promise((resolve) => setTimeout(resolve, seconds * 1000))
const isWithin = (seconds: number, answer: Promise<unknown>) =>
  Promise.race([answer.then(() => true), sleep(seconds).then(() => false)])

const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM ?? ['/usr/bin/chromium-headless-shell', '/usr/bin/chromium'].find(existsSync),
  args: ['--disable-gpu'],
})

/** Lets the gremlins loose on one screen. It has a demo gym of its own, since they break its records. */
async function play(path: string, seed: number) {
  screen = path
  actions.length = 0
  const service = await createService({ client })
  const context = await browser.newContext({
    baseURL: service.url,
    viewport: { width: 1440, height: 900 },
    locale: 'en-GB',
  })
  await context.addInitScript('globalThis.__name = (named) => named') // tsx puts calls of it into the functions above
  await context.addInitScript({ path: 'node_modules/gremlins.js/dist/gremlins.min.js' })
  await context.route(
    (url) => url.origin !== service.url,
    (route) => route.fulfill({ status: 204 }),
  )

  /** For each call, how many actions the gremlins had done when it was last sent, and the time. */
  const sent = new Map<string, [number, number]>()
  let actionCount = 0
  let calls: string[] = []
  const nameOf = (request: Request) => `${request.method()} ${request.url().replace(service.url, '')}`
  context.on('weberror', (error) => report(`an error: ${error.error().stack}`))
  context.on('console', (message) => {
    if (message.text().startsWith('gremlin ')) {
      actions.push(message.text())
      if (!message.text().startsWith('gremlin presses (2)')) actionCount++
    } else if (/^\[Vue/.test(message.text()) || (message.type() === 'error' && !KNOWN.test(message.text())))
      report(`the console's ${message.type()}: ${message.text()}`)
  })
  // Counted at the service: the browser reports a request twice if it may outlive its page.
  service.requests.push = (...requests) => {
    for (const { method, path, body } of requests) {
      calls.push(`${method} ${path}`)
      if (method === 'GET') continue
      const call = `${method} ${path} ${JSON.stringify(body)?.slice(0, 500)}`
      actions.push(`→ ${call}`)
      const [count, time] = sent.get(call) ?? [0, 0]
      if (count === actionCount && Date.now() - time < 1000 && !ASKS.test(path)) report(`sent twice: ${call}`)
      sent.set(call, [actionCount, Date.now()])
    }
    return 0
  }
  context.on('response', async (response) => {
    if (response.status() < 400 || response.status() === 401) return
    if (response.status() === 403 && FOR_OWNERS.test(response.url())) return
    const call = `${nameOf(response.request())} ${response.request().postData()?.slice(0, 500) ?? ''}`
    const answer = `${response.status()} to ${call}: ${(await response.text().catch(() => '')).slice(0, 300)}`
    if ([422, 423].includes(response.status())) refusals.add(answer)
    else report(answer)
  })

  page = await context.newPage()
  page.on('dialog', (dialog) => void dialog.accept())
  await signIn(page, who as 'owner')
  await page.locator('main').waitFor()
  const screens = await screensOf(page)
  if (await open(page, path)) {
    const end = Date.now() + SECONDS * 1000
    let answers = true
    while (answers && Date.now() < end - 500) {
      const left = (end - Date.now()) / 1000
      const again = () => sleep(0.3) // a new page ends what runs in the old one
      answers = await isWithin(left + 10, page.evaluate(unleash, [seed, left]).catch(again))
    }
    if (!answers) report('the page hangs')
    await sleep(1)
    calls = []
    await sleep(1)
    if (calls.length > 15) report(`${calls.length} requests in a second of rest: ${[...new Set(calls)].join(', ')}`)
    played += SECONDS
    done += actionCount
  }
  context.removeAllListeners('console') // windows that are closed while they load complain
  await context.close()
  await service.close()
  return screens
}

let played = 0
let done = 0
const end = Date.now() + Number(minutes) * 60_000
const isMeant = (path: string) =>
  path.startsWith('/administration') === (who === 'operator') &&
  (!only.length || only.some((part) => path.includes(part)))
const screens = (await play('/', Number(seed))).filter(isMeant)
for (let turn = 0; Date.now() < end; turn++)
  await play(screens[turn % screens.length]!, Number(seed) + turn).catch((error) => report(`the turn failed: ${error}`))
await browser.close()

console.log(`\n${Math.round(played / 60)} minutes as ${who}, ${done} actions, seed ${seed}: ${findings.size} findings`)
for (const [finding, times] of findings) console.log(`${times}× ${finding.split('\n')[0]!.slice(0, 300)}`)
console.log(`\nRefused:\n${[...refusals].join('\n')}`)
process.exit(findings.size ? 1 : 0)
