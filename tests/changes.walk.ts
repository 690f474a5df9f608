/*
 * Walks a manager through the changes of sites that are already in service, from additions and
 * reductions to pauses, resumptions and dismantlings. A walk fills the forms in the browser and
 * then looks at the backend's state, which lives in the same process and can be read and altered
 * directly. Approvals and refusals are given by `backend.office` between two visits to a page, so
 * their place in the sequence matters. A document taken from the state is kept as a reference, and
 * later checks read its new step from the same object.
 */
import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'
import { addPhoto } from './orderSteps'

/** Consents given before, so that no question comes between. */
const agreed = { mapAndOperateMode: '1', storagePermission: 1, storagePermission4: true }
test.setTimeout(90_000)

/**
 * The slash in front and the end mark behind make this the full last part of the path, so
 * `addChange` does not match `addChangeList`. It retries until the page has arrived and therefore
 * has to be awaited.
 */
const at = (app: App, page: string) => expect(app.top).toHaveAttribute('data-path', new RegExp(`/${page}$`))
/**
 * Without `exact` a name also matches as a part of longer ones: 提交 would find 确认提交 too, and the
 * click would fail on two buttons.
 */
const press = ({ top }: App, name: string) => top.getByRole('button', { name, exact: true }).click()
const row = ({ top }: App, text: string) => top.locator('.document', { hasText: text }).first()
/**
 * One document of these kinds, in whatever step, rules a site out for `inService`, so the walks
 * start from a site with no other change under way.
 */
const taken = ['resumption', 'addition', 'reduction', 'pause', 'dismantling']
/** A site whose devices are the company's, and which has no document of these kinds yet. */
const inService = ({ state }: Backend) => state.sites.find((site) =>
  site.processNode === '601' && site.isRent === 1 && !state.documents.some(({ storeNo, kind }) => storeNo === site.storeNo && taken.includes(kind))
  && state.siteDevices.filter(({ storeNo }) => storeNo === site.storeNo).length > 2)!

/**
 * Leaves the app on the page behind the tile. The consents have to be stored at the start, before
 * the login, or their questions would cover the buttons.
 */
async function openCentre(app: App, tile: string) {
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '运营中心' }).click()
  await app.top.getByRole('button', { name: tile }).click()
}

/**
 * The search runs on Enter. The exact match in the panel then keeps a longer number that contains
 * this one from being taken.
 */
async function chooseSite(app: App, page: Page, storeNo: string) {
  await app.top.getByRole('button', { name: /^网点编号/ }).click()
  await page.getByPlaceholder('输入网点编号查询').fill(storeNo)
  await page.getByPlaceholder('输入网点编号查询').press('Enter')
  await page.locator('.panel').getByText(storeNo, { exact: true }).click()
}

/**
 * Fills what pause and dismantling have in common and leaves the sending to the caller, since the
 * one is sent from this page and the other goes on to its devices. The time is the one the picker
 * offers.
 */
async function fillStop(app: App, page: Page, storeNo: string) {
  await chooseSite(app, page, storeNo)
  await app.top.getByRole('button', { name: /时间/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await app.top.getByRole('textbox', { name: /原因/ }).fill('客户歇业')
  await addPhoto(app, page)
}

/**
 * The name of the button differs between forms: a corrected addition is confirmed with 确认提交, the
 * other callers use the default.
 */
async function confirm(page: Page, ok = '确定') {
  await page.getByRole('alertdialog').getByRole('button', { name: ok }).click()
}

/**
 * Returns after the click on the confirmation, not after the backend has changed, so callers must
 * wait for the result themselves.
 */
async function voidIt(app: App, page: Page) {
  await app.top.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '作废' }).click()
  await confirm(page)
}

test('an addition with a device in exchange goes through both approvals to its photos', async ({ app, page, backend }) => {
  const site = inService(backend)
  await openCentre(app, '设备变更')
  await press(app, '新建')
  await page.getByText('加装变更', { exact: true }).last().click()
  // Sent while still empty, the form asks for the site and stays open; the same page is then
  // filled.
  await press(app, '提交')
  await expect(app.top.getByText('请选择网点编号').first()).toBeVisible()
  await chooseSite(app, page, site.storeNo)
  await app.top.getByRole('button', { name: /^设备清单/ }).click()
  await at(app, 'equipmentList')
  await press(app, '新增设备')
  const editor = page.getByRole('dialog', { name: '选择设备' })
  await editor.getByRole('button', { name: /^设备类型/ }).click()
  // The type is chosen from the group down to the device, so the clicks have to follow one another
  // in this order.
  for (const name of ['视频监控', '摄像机']) await page.locator('.options').getByRole('button', { name }).first().click()
  await editor.getByRole('radio', { name: '新' }).click()
  await editor.getByRole('button', { name: '保存' }).click()
  await press(app, '保存')
  await expect(app.top.getByText('已选1个')).toBeVisible()
  await app.top.getByRole('radio', { name: '是' }).click()
  await app.top.getByRole('textbox', { name: '加装事由' }).fill('后门加一台')
  await press(app, '下一步')
  // Answering 是 above has added this second page. Sending it with nothing ticked is refused before
  // a confirmation comes up.
  await press(app, '提交')
  await expect(page.getByText('请选择要变更的设备')).toBeVisible()
  await app.top.getByRole('checkbox').first().click()
  await press(app, '提交')
  await confirm(page)
  await at(app, 'addChangeList')

  // New documents are added at the end, so the last one is what was just sent.
  const change = backend.state.documents.at(-1)!
  // Arrays must agree in length here: one device in exchange, which is ticked, and one added
  // device whatever its fields are.
  expect(change).toMatchObject({ kind: 'addition', storeNo: site.storeNo, data: { changeType: '0', isChangeDevice: [{ check: true }], changeDeviceList: [{}] } })
  // It takes two passes, one for each approval, before the document opens on the page that asks
  // for photos.
  backend.office(change.number, 'pass')
  backend.office(change.number, 'pass')
  await app.back()
  await app.top.getByRole('button', { name: '设备变更' }).click()
  await row(app, site.storeName).click()
  await at(app, 'addChangeOne')
  await expect(app.top.getByText('拆除设备')).toBeVisible()
  await press(app, '提交')
  await expect(page.getByText('请先上传图片').first()).toBeVisible()
  await addPhoto(app, page)
  await press(app, '提交')
  await at(app, 'addChangeList')
  expect(change).toMatchObject({ step: 'device_change_info_check', data: { picUrl: [expect.stringContaining('kms')] } })
})

test('a corrected addition goes to another site, without the devices that were ticked at first', async ({ app, page, backend }) => {
  const site = inService(backend)
  const refused = backend.state.documents.find(({ kind, step }) => kind === 'addition' && step === 'device_change_refuse')!
  await app.start({ stored: agreed })
  await app.logIn('manager')
  // The inner path has a query of its own; encoded, it stays whole inside the `open` parameter.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`/pages/operateCenter/devChange/addChange?changeNo=${refused.number}`)}`)
  await chooseSite(app, page, site.storeNo)
  await app.top.getByRole('radio', { name: '是' }).click()
  await press(app, '下一步')
  // This tick is meant to become void: the walk goes back and answers 否, and what is sent must
  // then have no `isChangeDevice` at all.
  await app.top.getByRole('checkbox').first().click()
  await press(app, '上一步')
  await app.top.getByRole('radio', { name: '否' }).click()
  await press(app, '提交')
  await confirm(page, '确认提交')
  await expect(app.top.getByText('提交成功！')).toBeVisible()
  // The refused document itself moves on to the new site. Its own id and number are sent along,
  // which marks it as a correction.
  expect(refused).toMatchObject({ step: 'device_change_unusual', storeNo: site.storeNo, data: { id: refused.id, changeNo: refused.number, storeNo: site.storeNo } })
  expect(refused.data).not.toHaveProperty('isChangeDevice')
  expect(await app.stored('stepDrafts')).toEqual({})
})

test('a reduction that was sent back is corrected; another account may not void one', async ({ app, page, backend }) => {
  // 1003 is the account that `openCentre` logs in. The search goes by the present step, so a
  // document has to be fetched before the walk moves it on.
  const find = (step: string) => backend.state.documents.find((document) => document.kind === 'reduction' && document.step === step && document.creator === '1003')!
  const refused = find('device_change_refuse')
  const siteOf = (storeNo: string) => backend.state.sites.find((site) => site.storeNo === storeNo)!
  await openCentre(app, '设备变更')
  await row(app, siteOf(refused.storeNo).storeName).click()
  await at(app, 'reduceChangeOne')
  await expect(app.top.getByText(/驳回：请核对设备数量/).first()).toBeVisible()
  // Fails the device query once. Without the devices nothing can be sent, and the reload gets
  // through because the failure is used up.
  backend.force('uniform_query', { code: 500, msg: '系统繁忙', times: 1 })
  await press(app, '下一步')
  await expect(app.top.getByRole('button', { name: '提交' })).toBeDisabled()
  await press(app, '重新加载')
  await press(app, '提交')
  await expect(page.getByText('请选择要减装的设备')).toBeVisible()
  await app.top.getByRole('checkbox').nth(1).click()
  await press(app, '提交')
  await confirm(page)
  await at(app, 'addChangeList')
  // One entry in the list means that the devices left unticked were not sent along.
  expect(refused).toMatchObject({ step: 'device_change_check', data: { id: refused.id, changeType: '1', changeDeviceList: [{ check: true }] } })

  const own = find('device_change_accept')
  // The document is given to another account behind the page. After it is given back, the reload
  // is needed so that the page reads the creator anew.
  own.creator = '1005'
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`/pages/operateCenter/devChange/reduceChangeDetail?changeNo=${own.number}`)}`)
  await app.top.getByRole('button', { name: '更多' }).click()
  await expect(page.getByText('暂无权限')).toBeVisible()
  own.creator = '1003'
  await page.reload()
  await voidIt(app, page)
  await expect.poll(() => own.step).toBe('device_change_cancel')
})

test('a pause is sent and approved, and the site comes back into service', async ({ app, page, backend }) => {
  const site = inService(backend)
  await openCentre(app, '停服申请')
  await app.top.getByRole('button', { name: /^暂停服务/ }).click()
  await fillStop(app, page, site.storeNo)
  await press(app, '提交')
  // Set after the form is filled and just before the confirmation, so that the sending is what
  // gets delayed. The app goes back after 300 ms of the 1200, and must still end on the success
  // page.
  backend.force('storeFront_app_storeDismantleInsertOrUpd', { delay: 1200, times: 1 })
  await confirm(page)
  await page.waitForTimeout(300)
  await app.back()
  await at(app, 'outletsOpenedSuccess')
  await press(app, '查看表单')
  await expect(row(app, site.storeName)).toContainText('已提交')
  const pause = backend.state.documents.at(-1)!
  expect(pause).toMatchObject({ kind: 'pause', data: { dismantleType: 0, dismantleRemark: '客户歇业', operator: '1003' } })
  // A pause takes no devices away, so the list has to be absent, not merely empty.
  expect(pause.data).not.toHaveProperty('dismantleDeviceList')
  backend.office(pause.number, 'pass')
  // Approval moves the site from 601 to 602; the resumption below brings the same object back to
  // 601.
  expect(site.processNode).toBe('602')
  await app.back()
  await at(app, 'pauseSevrice')

  await app.back()
  await app.top.getByRole('button', { name: '重服申请' }).click()
  await app.top.getByText('暂停重服').click()
  await app.top.getByRole('button', { name: /^重服时间/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await chooseSite(app, page, site.storeNo)
  await press(app, '下一步')
  await addPhoto(app, page)
  await press(app, '提交')
  await confirm(page)
  await at(app, 'outletsOpenedSuccess')
  backend.office(backend.state.documents.at(-1)!.number, 'pass')
  expect(site.processNode).toBe('601')
})

test('a dismantling is checked before it is sent; what was not brought back is lost', async ({ app, page, backend }) => {
  const site = inService(backend)
  const devices = backend.state.siteDevices.filter(({ storeNo }) => storeNo === site.storeNo)
  // Keeps the first two devices of the site and those of other sites. `devices` still holds the
  // full list, so the third can come back while the form is open; this is why `inService` asks for
  // more than two.
  backend.state.siteDevices = backend.state.siteDevices.filter((device) => device.storeNo !== site.storeNo || devices.indexOf(device) < 2)
  await openCentre(app, '停服申请')
  await app.top.getByText('拆除离网').click()
  await fillStop(app, page, site.storeNo)
  await press(app, '下一步')
  await press(app, '全选')
  // What is new there would be lost unseen.
  backend.state.siteDevices.push(devices[2])
  await press(app, '提交')
  await expect(page.getByText('网点设备已有变化，请核对后再提交')).toBeVisible()
  await press(app, '提交')
  const check = page.getByRole('alertdialog')
  // Two were ticked before the third appeared, hence 2 of 3. The first press only brought the new
  // device into view.
  await expect(check).toContainText('已勾选（2/3）')
  await expect(check.getByRole('button', { name: /请核对/ })).toBeDisabled()
  // The click waits until the button has changed from 请核对 to an enabled 提交. It is doubled to prove
  // that one request goes out, as counted below.
  await check.getByRole('button', { name: '提交' }).dblclick({ timeout: 9000 })
  await at(app, 'outletsOpenedSuccess')
  const sent = backend.state.documents.at(-1)!
  expect(backend.calls.filter(({ method }) => method === 'storeFront_app_storeDismantleInsertOrUpd')).toHaveLength(1)
  // The two ticked devices come back with 0; the unticked third is sent as lost with 1.
  expect(sent.data.dismantleDeviceList.map(({ isLost }: { isLost: number }) => isLost)).toEqual([0, 0, 1])

  await press(app, '查看表单')
  await row(app, site.storeName).click()
  await expect(app.top.getByText('待入库')).toHaveCount(2)
  await expect(app.top.getByText('客户丢失')).toHaveCount(1)
  backend.office(sent.number, 'refuse', '照片不清晰')
  await app.back()
  await row(app, site.storeName).click()
  await expect(app.top.getByText('驳回：照片不清晰').first()).toBeVisible()
  await press(app, '下一步')
  // After the refusal the three devices are offered again, without the earlier ticks, so they have
  // to be checked afresh.
  await expect(app.top.getByRole('checkbox')).toHaveCount(3)
  await expect(app.top.getByRole('checkbox', { checked: true })).toHaveCount(0)
  await app.back()
  await voidIt(app, page)
  await expect(row(app, site.storeName)).toContainText('已作废')
})
