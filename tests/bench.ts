/*
 * Measures how fast the built app starts, reacts and scrolls in a slowed Chromium, and how many
 * envelopes can be signed in a second. One page goes through login, home, map and an order in that
 * order, so each step needs the one before; the long list gets a context of its own from a second
 * build. Figures are gathered with `tell` and printed at the end, also when a step fails. Times
 * within a page are mostly taken by scripts inside it, which keeps the driver's own delays out.
 */
import { chromium, type Browser, type CDPSession, type Page } from '@playwright/test'
import { startBackend, type Backend } from '../backend/server'

/** Figures of the built app with the processor slowed four times; printed, never judged. */
const slowdown = 4
const settled = { 'phone:privacyConsent': true, privacy: true, launchFlag: true, mapAndOperateMode: '1', locationPermission2: true, locationPermission: 0 }

const rows: [string, string][] = []
const tell = (what: string, figure: string) => void rows.push([what, figure])
const ms = (value: number) => `${Math.round(value)} ms`

async function open(browser: Browser, backend: Backend, address = '/') {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, locale: 'zh-CN' })
  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  // The compiled functions are named by `__name`, which the page does not have.
  await page.addInitScript('globalThis.__name = (value) => value')
  // This script runs at every load, so it fills in only what is missing. Values the app has stored
  // since, such as the login, outlast the reload measured below.
  await page.addInitScript((values) => {
    for (const [key, value] of Object.entries(values)) if (!localStorage.getItem(key)) localStorage.setItem(key, JSON.stringify(value))
  }, settled)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  await session.send('Network.enable')
  // An object, so that the caller sees the bytes added after `open` has returned.
  const traffic = { bytes: 0 }
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (traffic.bytes += encodedDataLength))
  const started = performance.now()
  // Returns once the navigation is committed, long before the page can be used; the caller waits
  // for what it measures.
  await page.goto(backend.url + address, { waitUntil: 'commit' })
  return { page, session, traffic, started }
}

/** Time from a tap until the element is drawn, measured in the page itself. */
async function tapUntilDrawn(page: Page, tap: string, drawn: string) {
  await page.locator(tap).first().waitFor()
  return page.evaluate(([from, to]) => new Promise<number>((resolve) => {
    const target = document.querySelector<HTMLElement>(from)!
    const start = performance.now()
    target.click()
    // Looks once a frame, and after finding the element waits one frame more. The element must not
    // exist before the tap, or the figure would be no more than that one frame.
    const look = () => (document.querySelector(to) ? requestAnimationFrame(() => resolve(performance.now() - start)) : requestAnimationFrame(look))
    look()
  }), [tap, drawn])
}

/** Opens an order as a tapped notice does; counts from the moment its data are there, then types in it. */
async function openOrder(page: Page) {
  await page.evaluate(() => {
    // The wrapper has to be in place before the notice is pushed. It hands the text on unchanged
    // and starts the count when a body with the order's data has been read.
    const read = Response.prototype.text
    Response.prototype.text = async function () {
      const text = await read.call(this)
      if (text.includes('"opFlowList"')) {
        const start = performance.now()
        const look = () => requestAnimationFrame(() =>
          document.querySelector('.fold textarea') ? setTimeout(() => (document.body.dataset.drawn = String(performance.now() - start))) : look())
        look()
      }
      return text
    }
  })
  // The order must be one that shows a text field in a fold, as both the drawing and the typing
  // are measured by it.
  const order = backend.state.orders.find(({ kind, record }) =>
    kind.formtype === '3' && record.repairs_isusing === 1 && record.repairs_formStat === 0 && record.repairs_currentrole === '1003')!
  backend.push('manager', { msgType: '7', formId: order.id }, { tapped: true })
  await page.locator('body[data-drawn]').waitFor()
  const drawn = Number(await page.locator('body').getAttribute('data-drawn'))
  const typed = await page.locator('.fold textarea').first().evaluate(async (area: HTMLTextAreaElement) => {
    let longest = 0
    for (let sign = 0; sign < 30; sign++) {
      const start = performance.now()
      area.value += '字'
      area.dispatchEvent(new Event('input', { bubbles: true }))
      // The timeout set within the frame callback runs after that frame's work, so each figure
      // covers handling the input and drawing it. The slowest of the 30 signs counts.
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      longest = Math.max(longest, performance.now() - start)
    }
    return longest
  })
  return { drawn, typed }
}

async function logIn(page: Page, name: string) {
  await page.getByPlaceholder('请输入账号').fill(name)
  await page.getByPlaceholder('请输入密码').fill('123456a')
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: '点击登录' }).click()
}

async function longestFrame(page: Page, scroller: string, session: CDPSession) {
  await page.locator(scroller).first().waitFor()
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
  return page.evaluate((selector) => new Promise<number>((resolve) => {
    const element = document.querySelector(selector)!
    let before = performance.now()
    let longest = 0
    let frames = 0
    const step = (now: number) => {
      // The first six of the 240 steps are left out, so the start of the scrolling does not count;
      // 234 gaps are compared.
      if (frames > 5) longest = Math.max(longest, now - before)
      before = now
      // 15,000 px a second: the fastest fling of a thumb
      element.scrollTop += 250
      if (++frames < 240) requestAnimationFrame(step)
      else resolve(longest)
    }
    requestAnimationFrame(step)
  }), scroller)
}

const tile = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64')

/** Drags and zooms the map with a thousand hosts on it. */
async function longestMapFrame(page: Page) {
  // Tile servers send pixels; the drawings of the local back-end would cost more than the markers.
  await page.route('**/phone/tiles/**', (route) => route.fulfill({ contentType: 'image/png', body: tile }))
  // The back-end's `userArm` serves as an index: 0 gives type 2, 1 gives 1 and 2 gives 3.
  const rows = backend.state.hosts.slice(0, 1000).map(({ userId, userArm, userGpsx, userGpsy }) => ({ id: userId, type: [2, 1, 3][userArm], gps_x: userGpsx, gps_y: userGpsy }))
  // The map may ask again while it is moved; the high count gives it the same hosts each time.
  backend.force('emap_app_queryNearestUserAndAccountByGps', { code: 200, data: rows, times: 100 })
  await page.locator('[aria-label="主导航"] button', { hasText: '电子地图' }).first().click()
  await page.locator('.marker-map canvas').waitFor()
  await page.waitForTimeout(3000)
  await page.evaluate(() => {
    const frames: number[] = []
    Object.assign(window, { frames })
    let before = performance.now()
    const step = (now: number) => {
      frames.push(now - before)
      before = now
      requestAnimationFrame(step)
    }
    requestAnimationFrame(step)
  })
  // `splice(0)` empties the record, so the second call covers the zooming alone. The first two
  // gaps are dropped, and at least one more must be there, or the maximum would be minus infinity.
  const longest = () => page.evaluate(() => Math.max(...(window as unknown as { frames: number[] }).frames.splice(0).slice(2)))
  for (const across of [1, -1, 1]) {
    // With `across` 1 the drag goes from x 45 to 345 in 30 steps of 10, with -1 back again, and
    // each time from y 300 to 420.
    await page.mouse.move(195 - across * 150, 300)
    await page.mouse.down()
    for (let step = 1; step <= 30; step++) await page.mouse.move(195 - across * 150 + across * step * 10, 300 + step * 4)
    await page.mouse.up()
  }
  const dragging = await longest()
  // Two turns of the wheel one way and two back, with a pause for the frames of each.
  for (const way of [200, 200, -200, -200]) {
    await page.mouse.wheel(0, way)
    await page.waitForTimeout(600)
  }
  return { dragging, zooming: await longest() }
}

/**
 * `openOrder` and `longestMapFrame` use this constant, so they can be called only after this line
 * has run.
 */
const backend = await startBackend({ dist: 'dist-bench' })
const developer = await startBackend({ dist: 'dist-bench-developer' })
const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined })

try {
  const { page, traffic, started } = await open(browser, backend)
  await page.getByRole('button', { name: '点击登录' }).waitFor()
  tell('login can be used after', ms(performance.now() - started))
  tell('compressed bytes until then', `${(traffic.bytes / 1000).toFixed(1)} kB`)
  tell('tap on 忘记密码 until the page is drawn', ms(await tapUntilDrawn(page, '.under button', '[data-path="/pages/login/forgetPassword"] input')))
  // The next step logs in and needs the login page on top again.
  await page.goBack()

  await logIn(page, 'manager')
  // The count starts when the tap has been carried out, not while the fields are filled.
  const tapped = performance.now()
  await page.locator('[data-path="/pages/index/index"] [aria-label="快捷功能"] button').first().waitFor()
  tell('login tapped until home can be used', ms(performance.now() - tapped))
  const again = performance.now()
  await page.reload({ waitUntil: 'commit' })
  await page.locator('[data-path="/pages/index/index"] [aria-label="快捷功能"] button').first().waitFor()
  tell('start with a stored login until home can be used', ms(performance.now() - again))

  const map = await longestMapFrame(page)
  tell('longest frame while dragging 1,000 markers', ms(map.dragging))
  tell('longest frame while zooming them', ms(map.zooming))

  const order = await openOrder(page)
  tell('order\'s data there until it is drawn', ms(order.drawn))
  tell('longest wait for a typed sign in an order', ms(order.typed))

  // The encoded question mark keeps `only=LongList` part of the page opened.
  const gallery = await open(browser, developer, '/?open=/pages/developer/controls%3Fonly=LongList')
  tell('longest frame while scrolling 5,000 rows', ms(await longestFrame(gallery.page, '.paged-list', gallery.session)))

  const { requestEnvelope, envelopeSignature } = await import('../src/common/server/envelope')
  const keys = { appKey: 'sampleakey', appSecret: '0'.repeat(32) }
  const start = performance.now()
  let signed = 0
  // Runs in Node, without the slowdown. The page number differs in each round, so no two envelopes
  // are alike.
  while (performance.now() - start < 1000) {
    envelopeSignature(requestEnvelope({ pageNo: signed++, keyWord: '便利店', accId: '1001' }, 'm', '001', { accid: '1001', accesstoken: 't' }, keys), keys)
  }
  tell('envelopes signed a second (full speed)', String(signed))
} finally {
  // Printed before anything is closed, so the figures gathered up to a failure are still shown.
  for (const [what, figure] of rows) console.info(what.padEnd(52), figure)
  await browser.close()
  await Promise.all([backend.close(), developer.close()])
}
