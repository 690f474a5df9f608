/*
 * Examines what the app tells a worker when a report or a transfer gets no clear answer. Before
 * each test the clock is installed and the patrol worker logged in; then one inspection is
 * accepted in the backend and opened by address or by a notice. In backend.force, drop leaves the
 * record unchanged while lost lets the change happen without an answer, and the call is counted in
 * both cases. The tests compare what the page claims with the record, the number of posts and the
 * stored drafts.
 */
import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'
import { addPhoto, rest, type } from './orderSteps'

/** A worker's answers get lost, while others act on the same order. */
const agreed = { locationPermission1: true, locationPermission: 1, storagePermission2: true, storagePermission: 1, permissionCamera: 1, permissionCamera2: true, permissionCamera5: true }
const area = '/pages/applicationCenter'
/**
 * Three ways into the same order; the keys are also the names under which open and fill take them.
 */
const pages = { combined: 'xjform/xjFormHandle', detail: 'xjform/xjDetails', transfer: 'busform/transferForm' }

async function open(app: App, page: Page, backend: Backend, path: keyof typeof pages, id: string) {
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/${pages[path]}?formId=${id}&formType=4`)}`)
  // Waits for the main button of the page, which is a different one on the transfer page.
  await expect(app.top.getByRole('button', { name: path === 'transfer' ? '确认转单' : '处理结束' })).toBeVisible()
}

/** An inspection that the patrol worker has accepted. */
function accepted({ state }: Backend) {
  const order = state.orders.find(({ kind, record }) => kind.formtype === '4' && record.xj_formStat === 0 && record.xj_currentrole === '1004')!
  // Written into the live record before the page is opened, so the order shows as accepted and not
  // yet signed in.
  Object.assign(order.record, { xj_isusing: 1, turn_up: '0' })
  return order
}

/**
 * Counts the calls that were made, not those that succeeded; a dropped one is included.
 */
const posts = (backend: Backend, method = 'submitForm') => backend.calls.filter((call) => call.method === `form_api_${method}`).length
const doubt = (app: App) => app.top.getByRole('alert').filter({ hasText: '结果尚未确认' })

test.beforeEach(async ({ app, page }) => {
  await page.clock.install()
  await app.start({ stored: agreed })
  await app.logIn('patrol')
})

async function fill(app: App, page: Page, path: string) {
  await type('处理结果', '各防区正常')(app, page)
  // The combined page asks for one entry more than the detail page and labels its photo buttons
  // with numbers.
  if (path === 'combined') await type('主机意见', '满意')(app, page)
  await addPhoto(app, page, app.top.getByRole('button', { name: path === 'combined' ? '添加图片1' : '添加图片' }).first())
}

for (const path of ['combined', 'detail'] as const) {
  test(`${path}: a finish that never arrived is not told as done, whatever others change`, async ({ app, page, backend }) => {
    const { id, record } = accepted(backend)
    await open(app, page, backend, path, id)
    await fill(app, page, path)
    const finish = app.top.getByRole('button', { name: '处理结束' })
    backend.force('form_api_submitForm', { drop: true })
    await finish.click()
    await expect(doubt(app)).toBeVisible()
    // Someone else changes the order after the dropped finish. A record that merely differs from
    // before must not be taken as proof that the report arrived.
    record.xj_currentrole = '1004,1008'
    await open(app, page, backend, path, id)
    // The page was loaded afresh, so the text can come from the draft alone; the record never
    // received it.
    await expect(app.top.getByRole('textbox', { name: '处理结果' })).toHaveValue('各防区正常')
    backend.force('form_api_submitForm', { drop: true })
    await finish.click()
    await expect.poll(() => posts(backend)).toBe(2)
    await expect(doubt(app)).toBeVisible()
    expect(record.xj_formStat).toBe(0)

    // A colleague is faster, and his text stands.
    Object.assign(record, { xj_formStat: 2, xj_dealmemo: '已由同事处理' })
    await rest(page)
    await expect(page.getByText('工单已有变化，请核对')).toBeVisible()
    await expect(path === 'combined' ? app.top.getByRole('button', { name: '已结束' }) : app.top.getByText('已由同事处理')).toBeVisible()
    // The colleague's text stands in the order, but the worker's own is kept among the drafts
    // rather than thrown away.
    expect(JSON.stringify(await app.stored('orderDrafts'))).toContain('各防区正常')
  })
}

// The last value is the state expected of the record: 2 after a finish, 0 after a mere save.
for (const [path, button, state] of [['combined', '处理结束', 2], ['detail', '暂存', 0]] as const) {
  test(`${path}: a login that ends before the photo goes up leads to the login, and the report waits behind it`, async ({ app, page, backend }) => {
    // Triples the time allowed, since the test logs in and fills the page twice over.
    test.slow()
    const { id, record } = accepted(backend)
    await open(app, page, backend, path, id)
    await fill(app, page, path)
    // Ends the login in the backend while the page still believes in it; the next request finds
    // out.
    backend.state.logins.clear()
    await app.top.getByRole('button', { name: button }).click()
    await expect(page.locator('.toast')).toHaveText('认证失败，请重新登录！')
    await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
    await app.logIn('patrol')
    await open(app, page, backend, path, id)
    await expect(app.top.getByRole('textbox', { name: '处理结果' })).toHaveValue('各防区正常')
    // A width of 1 shows that the browser could decode the restored photo. A broken image would
    // report 0, even with a blob address in place.
    await expect(app.top.locator('img[src^="blob:"]')).toHaveJSProperty('naturalWidth', 1)
    await app.top.getByRole('button', { name: button }).click()
    await expect.poll(() => [record.xj_dealmemo, record.xj_formStat]).toEqual(['各防区正常', state])
  })
}

test('a finish whose answer got lost is found, also after its page was left and the app ended', async ({ app, page, backend }) => {
  const { id, record } = accepted(backend)
  backend.push('patrol', { msgType: '6', formId: id }, { tapped: true })
  await fill(app, page, 'detail')
  backend.force('form_api_submitForm', { lost: true })
  // Replies for the order are used up in turn: the first comes through after a moment, the second
  // is dropped. The look at the order thus fails as well, and the doubt remains on screen.
  backend.force('form_api_getOneForm', { delay: 1 })
  backend.force('form_api_getOneForm', { drop: true })
  await app.top.getByRole('button', { name: '处理结束' }).click()
  await expect(doubt(app)).toBeVisible()
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/${pages.detail}?formId=${id}`)}`)
  await expect(page.getByText('处理成功')).toBeVisible()
  // One post in all: the finish was found, not sent again. Draft and open sending are both cleared
  // once the result is known.
  expect([record.xj_formStat, posts(backend), await app.stored('orderDrafts'), await app.stored('openSendings')]).toEqual([2, 1, {}, {}])
})

test('a finish goes out although the page is left while its photo is under way', async ({ app, page, backend }) => {
  const { id, record } = accepted(backend)
  backend.push('patrol', { msgType: '6', formId: id }, { tapped: true })
  await fill(app, page, 'detail')
  await page.route('**/*pload*', async (route) => {
    // This wait runs in the test process and in real time; the installed page clock has no
    // influence on it.
    await new Promise((resolve) => setTimeout(resolve, 1500))
    await route.continue()
  })
  await app.top.getByRole('button', { name: '处理结束' }).click()
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
  // Nothing is submitted while the photo is still on its way, although the page is already gone.
  // The report follows when the upload ends.
  expect(posts(backend)).toBe(0)
  await expect(page.getByText('处理成功')).toBeVisible()
  expect(record.xj_formStat).toBe(2)
})

test('a transfer has arrived only when the chosen colleague has the order', async ({ app, page, backend }) => {
  const { id, record } = accepted(backend)
  await open(app, page, backend, 'transfer', id)
  await app.top.getByRole('button', { name: '手动录入' }).click()
  await page.locator('.panel').getByRole('button', { name: '李志强' }).click()
  backend.force('form_api_formTransfer', { drop: true })
  const send = app.top.getByRole('button', { name: '确认转单' })
  await send.click()
  await expect(doubt(app)).toBeVisible()
  // The order changes hands, but not to the one who was chosen. That must not pass for a transfer
  // that arrived.
  record.xj_currentrole = '1004,1008'
  await rest(page)
  backend.force('form_api_formTransfer', { lost: true })
  await send.click()
  await expect(page.getByText('转单成功')).toBeVisible()
  // '1003' is the chosen 李志强, and two posts mean that the second click did send the transfer
  // again.
  expect([record.xj_currentrole, posts(backend, 'formTransfer')]).toEqual(['1003', 2])
})
