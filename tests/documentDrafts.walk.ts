/*
 * Follows documents from draft to record: what was typed survives a reload, and a sending without
 * an answer stays marked as open until the backend's records settle it. Two stored entries carry
 * this, stepDrafts for what was filled in and openSendings for what was sent, and both have to be
 * empty once a document is settled or given up. The helpers pick a site without a hindering
 * document, load a form by its address and submit it. Since begin loads the page anew, it stands
 * for the app being ended and opened again.
 */
import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'
import { addPhoto } from './orderSteps'

/** Consents given before, so that no question comes between. */
const agreed = { mapAndOperateMode: '1', storagePermission: 1, storagePermission4: true }
test.setTimeout(120_000)

const centre = '/pages/operateCenter'
const press = ({ top }: App, name: string) => top.getByRole('button', { name, exact: true }).click()
const restored = ({ top }: App) => top.getByText('已恢复上次未提交的内容')
const posts = ({ calls }: Backend, method: string) => calls.filter((call) => call.method === method).length
/**
 * A site that already has a document of one of these kinds is passed over, so the tests start
 * without an older one in the way.
 */
const taken = ['resumption', 'addition', 'reduction', 'pause', 'dismantling']
/**
 * More than two devices are asked for because the reduction test ticks the checkboxes at places 0
 * and 2. That test also takes two sites from this list, so at least two have to qualify.
 */
const freeSites = ({ state }: Backend) => state.sites.filter(({ processNode, isRent, storeNo }) =>
  processNode === '601' && isRent === 1 && !state.documents.some((document) => document.storeNo === storeNo && taken.includes(document.kind))
  && state.siteDevices.filter((device) => device.storeNo === storeNo).length > 2)

/**
 * Loading is complete even for the address already open, so nothing held in the page's memory is
 * carried over. The whole address is encoded because some carry a query of their own.
 */
const begin = (page: Page, backend: Backend, address: string) => page.goto(`${backend.url}/?open=${encodeURIComponent(centre + address)}`)

/**
 * The search runs on Enter. The last click is confined to the panel and to the exact number, so
 * that the same number elsewhere on the page, or a longer one, is not hit.
 */
async function chooseSite(app: App, page: Page, storeNo: string) {
  await app.top.getByRole('button', { name: /^网点编号/ }).click()
  await page.getByPlaceholder('输入网点编号查询').fill(storeNo)
  await page.getByPlaceholder('输入网点编号查询').press('Enter')
  await page.locator('.panel').getByText(storeNo, { exact: true }).click()
}

/**
 * The address already has a query, so id and dismantleNo are appended with & further down.
 */
const pauseForm = '/pauseSevrice/pauseSubmitData?title=暂停服务确认书'
/**
 * Fills the form from a fresh load but does not send it, so that a test can set its forced replies
 * first. The time is taken as the picker offers it.
 */
async function fillPause(app: App, page: Page, backend: Backend, storeNo: string) {
  await begin(page, backend, pauseForm)
  await chooseSite(app, page, storeNo)
  await app.top.getByRole('button', { name: /时间/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await app.top.getByRole('textbox', { name: /原因/ }).fill('客户歇业')
  await addPhoto(app, page)
}
/**
 * The pause form sends through this method, and posts counts by the same name, so forcing and
 * counting have to agree on it.
 */
const method = 'storeFront_app_storeDismantleInsertOrUpd'
/**
 * The site is picked before anything is sent, since its own pause would later rule it out. The
 * locator and pauses are looked up at each use, so they can be made before the form is open.
 */
async function preparePause(app: App, backend: Backend) {
  const [site] = freeSites(backend)
  await app.start({ stored: agreed })
  await app.logIn('manager')
  return {
    site,
    open: app.top.getByText('结果尚未确认，可能仍在处理中'),
    pauses: () => backend.state.documents.filter(({ kind, storeNo }) => kind === 'pause' && storeNo === site.storeNo),
  }
}
/**
 * Sending takes two taps, the button and its confirmation. Where another question comes first, the
 * tests press the button by itself.
 */
async function submit(app: App, page: Page) {
  await press(app, '提交')
  await page.getByRole('alertdialog', { name: '提交' }).getByRole('button', { name: '确定' }).click()
}

test('a document has one draft: given up whole, and true to its site', async ({ app, page, backend }) => {
  const [one, other] = freeSites(backend)
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await begin(page, backend, '/devChange/reduceChangeOne')
  await chooseSite(app, page, one!.storeNo)
  await app.top.getByRole('textbox', { name: '减装事由' }).fill('仓库不再需要')
  await addPhoto(app, page)
  await press(app, '下一步')
  for (const place of [0, 2]) await app.top.getByRole('checkbox').nth(place).click()
  // Entries of this very visit are no news.
  await press(app, '上一步')
  await press(app, '下一步')
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await expect(restored(app)).toHaveCount(0)

  await begin(page, backend, '/devChange/reduceChangeOne')
  await expect(restored(app)).toBeVisible()
  // The notice has to stand on both steps and survive going back and forth, unlike in the first
  // visit, where it must not show.
  await press(app, '下一步')
  await expect(restored(app)).toBeVisible()
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(2)
  await press(app, '上一步')
  await press(app, '下一步')
  await expect(restored(app)).toBeVisible()
  await press(app, '上一步')
  // The later steps may have been filled in by now.
  await press(app, '放弃')
  // Cancelling must leave the draft as it is; otherwise the steps that follow would start from an
  // empty form.
  await page.getByRole('alertdialog').getByRole('button', { name: '取消' }).click()
  await chooseSite(app, page, other!.storeNo)
  await press(app, '下一步')
  await expect(app.top.getByRole('checkbox').first()).toBeVisible()
  // The ticks stand for devices of the first site, so choosing another site has to clear them.
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(0)
  await app.top.getByRole('checkbox').first().click()
  // Gives the last tick time to be stored before the next load throws the page away.
  await page.waitForTimeout(400)

  await begin(page, backend, '/devChange/reduceChangeOne')
  await press(app, '放弃')
  await expect(app.top.getByRole('textbox', { name: '减装事由' })).toHaveValue('')
  // Empty fields are not enough: nothing of either step may be left in the storage.
  expect(await app.stored('stepDrafts')).toEqual({})

  // Begun at a site, it is about that one, whatever was chosen in its place another time.
  await begin(page, backend, `/devChange/reduceChangeOne?storeNo=${one!.storeNo}`)
  await expect(app.top.getByText(one!.storeNo)).toBeVisible()
  await chooseSite(app, page, other!.storeNo)
  await page.waitForTimeout(400)
  await begin(page, backend, `/devChange/reduceChangeOne?storeNo=${one!.storeNo}`)
  await expect(app.top.getByText(one!.storeNo)).toBeVisible()
  // The draft now names the other site while the address names the first, so it must not be
  // restored. A draft made for the site in the address is, as the last line shows.
  await expect(restored(app)).toHaveCount(0)
  await app.top.getByRole('textbox', { name: '减装事由' }).fill('搬走了')
  await page.waitForTimeout(400)
  await begin(page, backend, `/devChange/reduceChangeOne?storeNo=${one!.storeNo}`)
  await expect(app.top.getByRole('textbox', { name: '减装事由' })).toHaveValue('搬走了')
})

test('a sent document whose answer is missing stays open until its own record proves it', async ({ app, page, backend }) => {
  const { site, open, pauses } = await preparePause(app, backend)
  await fillPause(app, page, backend, site!.storeNo)

  // It never arrived.
  backend.force(method, { drop: true, times: 1 })
  await submit(app, page)
  await expect(open).toBeVisible()
  await page.reload()
  await begin(page, backend, pauseForm)
  await expect(open).toBeVisible()
  await press(app, '提交')
  const doubt = page.getByRole('alertdialog', { name: '上次提交的结果尚未确认' })
  await doubt.getByRole('button', { name: '稍后再看' }).click()
  // Putting the question off sends nothing. The count is 1 because a dropped post is recorded too.
  expect(posts(backend, method)).toBe(1)

  // Sent again by the user's word, to a server that is slower than the app waits, and the app ends meanwhile.
  backend.force(method, { delay: 4000, times: 1 })
  await press(app, '提交')
  // The answer to the doubt does not replace the usual confirmation, so two dialogs are passed.
  await doubt.getByRole('button', { name: '重新提交' }).click()
  await page.getByRole('alertdialog', { name: '提交' }).getByRole('button', { name: '确定' }).click()
  // The post has to have arrived before the page is left, or the load could cut it off and there
  // would be nothing to find.
  await expect.poll(() => posts(backend, method)).toBe(2)
  await begin(page, backend, pauseForm)
  await expect(open).toBeVisible()
  // No further tap is made: the reopened form has to find the finished document by itself, within
  // a limit well above the four seconds of delay.
  await expect(app.top).toHaveAttribute('data-path', /outletsOpenedSuccess$/, { timeout: 15_000 })
  expect(pauses()).toHaveLength(1)
  // Two posts, the dropped one and the slow one, made one pause; looking it up added no third.
  expect(posts(backend, method)).toBe(2)
  expect([await app.stored('stepDrafts'), await app.stored('openSendings')]).toEqual([{}, {}])
})

test('nothing is sent that could not be known again; one in doubt makes room for another', async ({ app, page, backend }) => {
  const { site, open } = await preparePause(app, backend)
  await fillPause(app, page, backend, site!.storeNo)
  const list = 'storeFront_app_queryStoreDismantleRecordList'
  // The list of records is read before sending. If that fails nothing may go out, because a lost
  // answer could then not be told from older records.
  backend.force(list, { code: 500, msg: '列表读取失败', times: 1 })
  await submit(app, page)
  await expect(page.getByText('列表读取失败')).toBeVisible()
  expect(posts(backend, method)).toBe(0)

  backend.force(method, { drop: true, times: 1 })
  await submit(app, page)
  await expect(open).toBeVisible()
  await begin(page, backend, pauseForm)
  await press(app, '放弃')
  await page.getByRole('alertdialog', { name: '放弃上次提交' }).getByRole('button', { name: '放弃' }).click()
  await expect(open).toHaveCount(0)
  await expect(app.top.getByRole('textbox', { name: /原因/ })).toHaveValue('')
  // A form in doubt that was given up has to be usable again, not just empty.
  await expect(app.top.getByRole('textbox', { name: /原因/ })).toBeEditable()
  expect([await app.stored('stepDrafts'), await app.stored('openSendings')]).toEqual([{}, {}])
})

test('one that the office sent back before the app had learnt of its arrival is known all the same', async ({ app, page, backend }) => {
  const { site, open, pauses } = await preparePause(app, backend)
  // times is the number of posts expected so far in the test, not a number of repeats.
  const endWhileSending = async (times: number) => {
    backend.force(method, { delay: 1500 })
    await submit(app, page)
    await expect.poll(() => posts(backend, method)).toBe(times)
    // The icon has the same origin but is not the app, so the app ends while its storage stays.
    await page.goto(`${backend.url}/icon.svg`)
    // The backend stores the document only after its delay, and the office can refuse it only
    // then. In the second round the step has to change back from the first refusal.
    await expect.poll(() => pauses()[0]?.step).toBe('sf_pause_check')
    backend.office(pauses()[0]!.number, 'refuse', '照片不清晰')
  }
  await fillPause(app, page, backend, site!.storeNo)
  await endWhileSending(1)
  await begin(page, backend, pauseForm)
  // The step is no longer the one a fresh sending leads to, yet the document must be recognised as
  // arrived.
  await expect(app.top).toHaveAttribute('data-path', /outletsOpenedSuccess$/)

  const { id, number } = pauses()[0]!
  const again = `${pauseForm}&id=${id}&dismantleNo=${number}`
  await begin(page, backend, again)
  await app.top.getByRole('textbox', { name: /原因/ }).fill('客户搬走')
  await endWhileSending(2)
  await begin(page, backend, again)
  await expect(app.top.getByRole('textbox', { name: /原因/ })).toHaveValue('客户搬走')
  await expect(open).toHaveCount(0)
  await expect.poll(() => app.stored('openSendings')).toEqual({})
  // The second sending went to the returned document itself, so two posts still leave one pause.
  expect([pauses().length, posts(backend, method)]).toEqual([1, 2])
})

test('what another phone has sent of a returned document is kept, or asked about', async ({ app, page, backend }) => {
  const pause = backend.state.documents.find(({ kind, step, creator }) => kind === 'pause' && step === 'sf_pause_refuse' && creator === '1003')!
  const site = backend.state.sites.find(({ storeNo }) => storeNo === pause.storeNo)!
  const reason = app.top.getByRole('textbox', { name: /原因/ })
  const open = async (text: string) => {
    await begin(page, backend, `${pauseForm}&id=${pause.id}&dismantleNo=${pause.number}`)
    await reason.fill(text)
  }
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await open('客户搬走')
  // Sent from there, and back again, while this page lies open.
  pause.data = { ...pause.data, dismantleTime: '2031-05-01' }
  site.storeAddress = '新街1号'
  await submit(app, page)
  await expect(app.top).toHaveAttribute('data-path', /outletsOpenedSuccess$/)
  // Field by field: the reason was changed here and is taken from the page, while the date and the
  // address were changed only on the other side and are kept.
  expect(pause.data).toMatchObject({ dismantleRemark: '客户搬走', dismantleTime: '2031-05-01', storeAddress: '新街1号' })

  backend.office(pause.number, 'refuse', '照片不清晰')
  await open('店铺装修')
  pause.data = { ...pause.data, dismantleRemark: '客户歇业' }
  // Only the button is pressed, since both sides changed the reason and the choice between them
  // comes before the confirmation.
  await press(app, '提交')
  await expect(app.top.getByText('暂停原因已被他人修改')).toBeVisible()
  // Until the user decides, the field shows the other side's text; the next tap brings 店铺装修 back.
  await expect(reason).toHaveValue('客户歇业')
  await press(app, '用我填写的')
  await submit(app, page)
  await expect(app.top).toHaveAttribute('data-path', /outletsOpenedSuccess$/)
  expect(pause.data).toMatchObject({ dismantleRemark: '店铺装修' })
})
