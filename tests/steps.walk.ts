/*
 * Drives the forms that open a site, and those that bring one back into service, in a real browser
 * page against a backend whose state the tests hold in the same process. A test first picks its
 * document or site from `backend.state` and thins out the devices where it has to bind them, then
 * starts the app, logs in and clicks through the steps with the helpers below. The picked objects
 * are live references, so the final expectations read from them what the submission has written.
 * Faults are laid with `backend.force` just before the click that shall meet them.
 */
import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'
import { addPhoto } from './orderSteps'

/** Consents given before, so that no question comes between. */
const agreed = { mapAndOperateMode: '1', storagePermission: 1, storagePermission4: true }

// The limit counts for each test on its own, not for the file; one walk holds dozens of clicks,
// reloads and retried expectations.
test.setTimeout(120_000)

/**
 * Returns when the click is done, not when the following step stands on the screen. Where the
 * arrival matters, `at` or a field of the new step has to be awaited afterwards.
 */
const next = ({ top }: App) => top.getByRole('button', { name: '下一步' }).click()
/**
 * The `$` keeps steps apart whose names begin alike: `outletsOpened` does not match a path that
 * ends in `outletsOpenedSix`. The expectation retries until the path fits or the time is up. The
 * name goes into the pattern unescaped, so it must hold plain letters.
 */
const at = (app: App, page: string) => expect(app.top).toHaveAttribute('data-path', new RegExp(`${page}$`))
/**
 * Replaces what the field held before, so it also serves to correct a restored value. The name
 * matches as a part of the label.
 */
const fill = ({ top }: App, field: string, text: string) => top.getByRole('textbox', { name: field }).fill(text)

/**
 * Takes the date that the picker offers when it opens, for nothing is chosen before the
 * confirmation. The field is found by the start of its name, so a value behind the label does no
 * harm. The confirmation is sought in the whole document rather than in the top page alone.
 */
async function today({ top }: App, page: Page, field: string) {
  await top.getByRole('button', { name: new RegExp(`^${field}`) }).click()
  await page.getByRole('button', { name: '确定' }).click()
}

/**
 * Needs a logged-in app whose top page shows the button of the centre, as after a login or a
 * reload.
 */
async function openCentre(app: App, tile: string) {
  await app.top.getByRole('button', { name: '运营中心' }).click()
  await app.top.getByRole('button', { name: tile }).click()
}

/** The host speaks over its cable, has two zones, and every other device hangs on the first. */
async function fillInstallation(app: App, page: Page) {
  const { top } = app
  await top.getByRole('button', { name: /^主机/ }).click()
  await fill(app, '安装位置', '收银台下')
  // Comes out at the end as `transmissionMode: '网线'` in the sent data.
  await top.getByRole('button', { name: '网线' }).click()
  await top.getByRole('button', { name: '完成' }).click()
  await top.getByRole('button', { name: /^防区信息/ }).click()
  // Each round appends a zone, so `.last()` is the radio of the zone just added, not of an older
  // one. Two rounds give the zones 1 and 2, which the opening test expects as `devASector`.
  for (const setting of ['延时', '24小时']) {
    await top.getByRole('button', { name: '添加防区' }).click()
    await top.getByRole('radio', { name: setting }).last().click()
  }
  await top.getByRole('button', { name: '完成' }).click()
  // Has to follow the zones: every device bound there picks zone 1, which must exist by then.
  await bindDevices(app, page)
}

/**
 * Works through the devices still marked as unfinished and gives each zone 1 and the same place.
 * Devices that are complete already are left alone, which the tests with a returned opening build
 * on.
 */
async function bindDevices({ top }: App, page: Page) {
  // `count()` below does not wait. Read before the list is drawn it would give 0, and the loop
  // would skip every device without a word.
  await expect(top.getByRole('heading', { name: '设备信息完善' })).toBeVisible()
  // The locator is looked up afresh at each use, so `first()` moves on by itself once a saved
  // device has lost its mark.
  const open = top.getByRole('button', { name: /未完善$/ })
  // The number is read once and counted down: with 3 open devices the list must shrink to 2, 1 and
  // 0. With none the loop does not run.
  for (let left = await open.count(); left; left--) {
    await open.first().click()
    await page.getByRole('button', { name: /^所属防区/ }).click()
    // Without `exact` the name 1 would also fit zones such as 10 or 21.
    await page.getByRole('radio', { name: '1', exact: true }).click()
    await page.getByRole('textbox', { name: '安装位置' }).fill('大门')
    await page.getByRole('button', { name: '保存' }).click()
    // Holds the next round back until the list has taken in the saved device; otherwise `first()`
    // could open the same one again.
    await expect(open).toHaveCount(left - 1)
  }
}

/** One host, two cameras: enough to tell the devices apart. */
function fewDevices({ state }: Backend, storeNo: string) {
  // Devices of other sites pass by the first condition; of this site those with `isMain` 1 or 3
  // stay. The tests call this before the app starts, so that the pages load the shorter list and
  // `bindDevices` has fewer rounds to make.
  state.siteDevices = state.siteDevices.filter((device) => device.storeNo !== storeNo || device.isMain === 1 || device.isMain === 3)
}

/**
 * Says nothing about the outcome, so that a test can await a refusal as well as a success after
 * it. `exact` keeps the button apart from longer names that contain the same word, such as 提交记录.
 */
async function submit({ top }: App, page: Page) {
  await top.getByRole('button', { name: '提交', exact: true }).click()
  await page.getByRole('alertdialog', { name: '提交' }).getByRole('button', { name: '确定' }).click()
}

test('a site is opened from the check to the submission, the app killed half way', async ({ app, page, backend }) => {
  // The account behind the login `manager` is 1003, as the `creator` expected below shows. The
  // object is kept, because its `step`, `records` and `data` are read again after the submission.
  const opening = backend.state.documents.find(({ kind, step, handler }) => kind === 'opening' && step === 'sf_info_open' && handler === '1003')!
  const site = backend.state.sites.find(({ storeNo }) => storeNo === opening.storeNo)!
  // Used before and after the reload, so it has to start from the home page and end on the first
  // step both times.
  const begin = async () => {
    await openCentre(app, '网点开通')
    await app.top.getByText(site.storeName).click()
    await app.top.getByRole('button', { name: '施工核实通过' }).click()
    await at(app, 'outletsOpenedOne')
  }
  fewDevices(backend, site.storeNo)
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await begin()
  // No date is chosen yet: the step must stay and say so, and the same button goes on once the
  // date is there.
  await next(app)
  await expect(app.top.getByText('请选择开通时间')).toBeVisible()
  await today(app, page, '开通时间')
  await next(app)

  // The fault holds for one upload. The step must stay where it is and keep the picture, for the
  // second tap on the button goes on without adding another; one single address in
  // `infoOpenPicUrl` confirms that at the end.
  backend.force('file_api_updataFlie', { code: 500, msg: '存储已满', times: 1 })
  await addPhoto(app, page)
  await next(app)
  await expect(page.getByText('存储已满')).toBeVisible()
  await at(app, 'outletsOpenedTwo')
  await next(app)
  // These characters have a meaning in addresses and form bodies. They must arrive unchanged in
  // `customerLeftHead`, so a value put in without encoding would show here.
  await fill(app, '面对客户处左边门头', '左&右%#?店')
  await fill(app, '面对客户处右边门头', '花店')
  await next(app)
  await fillInstallation(app, page)
  await next(app)
  await fill(app, '后方检查路径描述', '从西侧小巷进入')
  // Leaves the page a moment to store the typed text. The reload would otherwise follow at once,
  // and the text is expected back after it.
  await page.waitForTimeout(400)

  // Stands for the killed app: whatever lived in memory is gone, what was stored remains.
  await page.reload()
  await begin()
  // No date is picked this time. If it had not been restored, the question for it would hold the
  // walk on the first step.
  await next(app)
  await expect(app.top.getByRole('button', { name: '图片1', exact: true })).toBeVisible()
  // Nothing is filled in on the way, so each step passes on its restored values alone.
  for (const step of ['Three', 'Four', 'Five']) {
    await next(app)
    await at(app, `outletsOpened${step}`)
  }
  await expect(app.top.getByRole('textbox', { name: '后方检查路径描述' })).toHaveValue('从西侧小巷进入')
  await next(app)
  await expect(app.top.getByText('请选择现场辅助电源辅助情况')).toBeVisible()
  // 有 is sent as `filedAuxPowerSupply: 1`; the walk of the renovated site picks 无 and expects 0.
  await app.top.getByRole('radio', { name: '有' }).click()
  await next(app)
  await fill(app, '现场负责人姓名', '王芳')
  await fill(app, '负责人联系方式', '13857120001')

  // The submission is carried out, but its answer gets lost. The app must find out by itself that
  // it arrived, and still reach the success page.
  backend.force('storeFront_app_netWorkOpenMaterial', { lost: true, times: 1 })
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  expect(opening.step).toBe('sf_info_open_approve')
  // Exactly one record: a second sending after the lost answer would leave two.
  expect(opening.records.filter(({ recordComment }) => recordComment.startsWith('提交'))).toHaveLength(1)
  // Properties not named here may hold anything, but arrays must agree in length. So there is one
  // picture, one host and two zones, no more.
  expect(opening.data).toMatchObject({
    storeNo: site.storeNo,
    workspaceName: site.workspaceName,
    infoOpenPicUrl: [expect.stringContaining('kms')],
    customerLeftHead: '左&右%#?店',
    userSectorInfo: [{ host: [{ transmissionMode: '网线', aSector: [{ devASector: 1 }, { devASector: 2 }] }] }],
    filedAuxPowerSupply: 1,
    isKeepPeople: 0,
    leadingCadreName: '王芳',
    contactInformation: [{ name: '' }, { name: '' }],
    creator: '1003',
    is_monitor_account: 0,
  })
  // Every device must point to the model of the host, to zone 1 and to the place that
  // `bindDevices` typed.
  for (const { connectHost, aSector, installPosition } of opening.data.userSectorInfo[0].device)
    expect([connectHost, aSector, installPosition]).toEqual([opening.data.userSectorInfo[0].host[0].hostModel, 1, '大门'])
  // Once the opening is sent, no entry whose key is `StorageDic` followed by a digit may be left
  // in the storage.
  expect(await page.evaluate(() => Object.keys(localStorage).filter((key) => /^StorageDic\d/.test(key)))).toEqual([])

  // The way back leads past the steps: nothing that was sent can be sent anew.
  await app.back()
  await at(app, 'outletsOpened')
})

test('an opening that came back shows what was sent; what is typed anew waits for its account', async ({ app, page, backend }) => {
  // This one was sent before and refused, so `opening.data` is filled from the start.
  const opening = backend.state.documents.find(({ kind, step, handler }) => kind === 'opening' && step === 'sf_info_open_refuse' && handler === '1003')!
  const site = backend.state.sites.find(({ storeNo }) => storeNo === opening.storeNo)!
  // What nobody filled in came as null, and stays away.
  const sentBefore = JSON.parse(JSON.stringify(opening.data, (_, value) => (value === '' ? undefined : value)))
  fewDevices(backend, site.storeNo)
  // Contains the login, because the session is ended in the middle of the test and the whole way
  // has to be walked a second time.
  const begin = async () => {
    await app.logIn('manager')
    await openCentre(app, '网点开通')
    await app.top.getByText(site.storeName).click()
    await expect(app.top.getByText(/当前状态：被退回/).first()).toBeVisible()
    // The status above is awaited first. An absence checked on a page that is still loading would
    // prove nothing.
    await expect(app.top.getByRole('button', { name: '转单' })).toHaveCount(0)
    await next(app)
    await expect(app.top.getByRole('button', { name: '图片3', exact: true })).toBeVisible()
    await next(app)
  }
  await app.start({ stored: agreed })
  await begin()
  await expect(app.top.getByRole('textbox', { name: '面对客户处右边门头' })).toHaveValue(sentBefore.customerRightHead)
  await fill(app, '面对客户处左边门头', '新水果店')
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(page.getByText('暂存成功')).toBeVisible()

  // `any` hits whichever call comes next, here one made on leaving the step. The answer ends the
  // session, and the app must fall back to the login.
  backend.force('any', { code: 1003, msg: '登录已失效', times: 1 })
  await next(app)
  await at(app, 'login')
  // While nobody is logged in, no `StorageDic` entry may lie in the storage. The text saved a
  // moment ago must still return for the same account, as the second `begin` shows.
  expect(await page.evaluate(() => Object.keys(localStorage).filter((key) => key.startsWith('StorageDic')))).toEqual([])
  await begin()
  await expect(app.top.getByRole('textbox', { name: '面对客户处左边门头' })).toHaveValue('新水果店')
  await next(app)
  // Host and zones come from what was sent earlier and stay untouched; the last expectation
  // compares the host with the copy taken at the start.
  await bindDevices(app, page)
  await next(app)
  await next(app)
  await expect(app.top.getByText('地址码:2#')).toBeVisible()

  // A notice leads to the same opening once more, over this page: what is corrected there counts here.
  backend.push('manager', { msgType: '11' }, { tapped: true })
  await app.top.getByText(site.storeName).click()
  await next(app)
  await next(app)
  await fill(app, '面对客户处右边门头', '新花店')
  await page.waitForTimeout(400)
  // The notice has laid the list and the steps One to Three on top of Six. Each way back takes one
  // off: Three to Two, Two to One, One to the list, whose path has no ending, and from there to
  // Six.
  for (const below of ['Two', 'One', '', 'Six']) {
    await app.back()
    await at(app, `outletsOpened${below}`)
  }
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  expect(opening.step).toBe('sf_info_open_approve')
  // Both corrections have to be in it: the left head from the restored draft, the right one from
  // the pages that lay on top. Pictures, host and password holders must equal the copy made
  // before.
  expect(opening.data).toMatchObject({
    id: opening.id, customerLeftHead: '新水果店', customerRightHead: '新花店', infoOpenPicUrl: sentBefore.infoOpenPicUrl,
    userSectorInfo: [{ host: sentBefore.userSectorInfo[0].host }], passwordHolderInfo: sentBefore.passwordHolderInfo,
  })
})

test('what somebody else has changed of an earlier step is asked about before the last one sends', async ({ app, page, backend }) => {
  const opening = backend.state.documents.find(({ kind, step, handler }) => kind === 'opening' && step === 'sf_info_open_refuse' && handler === '1003')!
  fewDevices(backend, opening.storeNo)
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await openCentre(app, '网点开通')
  await app.top.getByText(backend.state.sites.find(({ storeNo }) => storeNo === opening.storeNo)!.storeName).click()
  // The returned data already satisfies the first three steps, so they are passed without typing.
  for (const step of ['Two', 'Three', 'Four']) {
    await next(app)
    await at(app, `outletsOpened${step}`)
  }
  await bindDevices(app, page)
  await app.top.getByRole('button', { name: /^主机/ }).click()
  // This value is the one in dispute: the test changes the same field on the server further down.
  await fill(app, '安装位置', '收银台下')
  await app.top.getByRole('button', { name: '完成' }).click()
  await next(app)
  await next(app)
  await at(app, 'outletsOpenedSix')

  // Plays the other person. The change is made on a copy that then replaces `data` as a whole,
  // after the app has read the older state and while it stands on the last step.
  const data = JSON.parse(JSON.stringify(opening.data))
  const [{ host: [host], device: devices }] = data.userSectorInfo
  host.installationPosition = '仓库'
  // Only devices already tied to a host get the new place; the others stay as they were.
  for (const device of devices) if (device.connectHost) device.installPosition = '侧门'
  opening.data = data
  // `submit` would not fit here, since it goes on to confirm a dialog. This tap must end in the
  // message and send nothing.
  await app.top.getByRole('button', { name: '提交', exact: true }).click()
  await expect(page.getByText('“设备”一步的内容已有变化，请返回核对')).toBeVisible()
  for (const below of ['Five', 'Four']) {
    await app.back()
    await at(app, `outletsOpened${below}`)
  }
  // Settles the field that both sides have changed in favour of the typed value.
  await app.top.getByRole('button', { name: '用我填写的' }).click()
  await next(app)
  await next(app)
  await at(app, 'outletsOpenedSix')
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  const [sent] = opening.data.userSectorInfo
  // The two changes are merged: the host keeps the place typed here, while the device takes 侧门
  // from the other person. Taking over either side as a whole would fail one half.
  expect([sent.host[0].installationPosition, sent.device[0].installPosition]).toEqual(['收银台下', '侧门'])
})

test('a renovated site comes back into service; what was typed outlives the app', async ({ app, page, backend }) => {
  // The site must have no resumption of its own yet, or the form would not start from nothing.
  const site = backend.state.sites.find(({ processNode, storeNo }) => processNode === '602' && !backend.state.documents.some((other) => other.kind === 'resumption' && other.storeNo === storeNo))!
  fewDevices(backend, site.storeNo)
  const begin = async () => {
    await openCentre(app, '重服申请')
    await app.top.getByText('装修重服').click()
    await at(app, 'RepeatOne')
  }
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await begin()
  await today(app, page, '重服时间')
  await app.top.getByRole('button', { name: /^网点编号/ }).click()
  // The search is limited to the panel, because the number may also stand elsewhere on the page.
  await page.locator('.panel').getByText(site.storeNo).click()
  // The address appears after the choice; awaiting it makes sure that the site has been taken over
  // before the step is left.
  await expect(app.top.getByText(site.storeAddress)).toBeVisible()
  await next(app)
  await addPhoto(app, page)
  await next(app)
  await fill(app, '面对客户处左边门头', '水果店')
  await page.waitForTimeout(400)

  await page.reload()
  await begin()
  // Date, site and picture must all have come back, for neither of the two steps is filled in
  // again.
  await next(app)
  await next(app)
  await expect(app.top.getByRole('textbox', { name: '面对客户处左边门头' })).toHaveValue('水果店')
  await fill(app, '面对客户处右边门头', '花店')
  await next(app)
  await fillInstallation(app, page)
  await next(app)
  await app.top.getByRole('radio', { name: '无' }).click()
  await next(app)
  await expect(app.top.getByText('地址码:1#')).toBeVisible()
  await fill(app, '现场负责人姓名', '王芳')
  await fill(app, '负责人联系方式', '13857120001')
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  // The new document is the last in the list, so it can be fetched only after the success page has
  // shown.
  const { data } = backend.state.documents.at(-1)!
  expect(data).toMatchObject({ storeNo: site.storeNo, heavyServiceType: '2', customerLeftHead: '水果店', filedAuxPowerSupply: 0, creator: '1003' })
  // Sending must also clear the drafts that carried the text over the reload.
  expect(await app.stored('stepDrafts')).toEqual({})
})

test('a paused site needs its pictures only; a refusal keeps them', async ({ app, page, backend }) => {
  // Type 3 is the paused site, which has a shorter form than the renovated one of type 2:
  // pictures, then the submission.
  const refused = backend.state.documents.find(({ kind, step, data }) => kind === 'resumption' && step === 'sf_heavy_refuse' && data.heavyServiceType === '3')!
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await openCentre(app, '重服申请')
  await app.top.getByRole('button', { name: '提交记录' }).click()
  await app.top.getByText(backend.state.sites.find(({ storeNo }) => storeNo === refused.storeNo)!.storeName).first().click()
  await expect(app.top.getByText(/当前状态：被驳回/).first()).toBeVisible()
  await next(app)
  await addPhoto(app, page)
  // The first submission is refused with a message. The form has to stay filled, because the
  // second one is sent with nothing added.
  backend.force('storeFront_app_heavyServiceNetWorkMaterial', { code: 500, msg: '资料不全', times: 1 })
  await submit(app, page)
  await expect(page.getByText('资料不全')).toBeVisible()
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  expect(refused.step).toBe('sf_heavy_check')
  // Four are three kept from the refused submission and the one added here.
  expect(refused.data.infoOpenPicUrl).toHaveLength(4)
  await app.top.getByRole('button', { name: '查看表单' }).click()
  await at(app, 'submitRecord')
})

test('one that came back keeps its identity, though its record could not be read and another site is chosen', async ({ app, page, backend }) => {
  const refused = backend.state.documents.find(({ kind, step, data }) => kind === 'resumption' && step === 'sf_heavy_refuse' && data.heavyServiceType === '3')!
  // Both are copied out before the submission, which puts another site into the data of the same
  // document.
  const { number, storeNo } = refused
  const other = backend.state.sites.find((site) => site.processNode === '602' && site.storeNo !== storeNo)!
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await openCentre(app, '重服申请')
  await app.top.getByRole('button', { name: '提交记录' }).click()
  // The details fail to load once, and the page then offers to fill in the form directly.
  backend.force('storeFront_app_netWorkHeavyServiceDetails', { code: 500, msg: '系统繁忙', times: 1 })
  await app.top.getByText(backend.state.sites.find((site) => site.storeNo === storeNo)!.storeName).first().click()
  await app.top.getByRole('button', { name: '直接填写' }).click()
  await today(app, page, '重服时间')
  await app.top.getByRole('button', { name: /^网点编号/ }).click()
  await page.locator('.panel').getByText(other.storeNo).click()
  await next(app)
  await at(app, 'RepeatTwo')
  await addPhoto(app, page)
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  // Identity and number are those of the refused document although its site is another. A
  // submission that started a new document would leave this one at its old step.
  expect(refused).toMatchObject({ step: 'sf_heavy_check', data: { id: refused.id, heavyServiceNo: number, storeNo: other.storeNo } })
  // The earlier pictures could not be read, so the one just added is all that is sent.
  expect(refused.data.infoOpenPicUrl).toHaveLength(1)
})

test("a transfer is told as done once the opening has left its sender's list, not by a name that is alike", async ({ app, page, backend }) => {
  const { accounts, documents } = backend.state
  const opening = documents.find(({ kind, step, handler }) => kind === 'opening' && step === 'sf_info_open' && handler === '1003')!
  // Within this test `next` is an account and hides the helper of the same name.
  const next = accounts.find(({ accId }) => accId === '1005')!
  // The receiver is now called like the sender with one character more. A check whether the name
  // contains that of the sender would take one for the other. It has to be set before the app
  // loads the names.
  next.ainfoRealname = `${accounts.find(({ accId }) => accId === '1003')!.ainfoRealname}辉`
  await app.start({ stored: agreed })
  await app.logIn('manager')
  // The inner address has its own `?` and `&`. Unencoded, `contractNo` would become a parameter of
  // the outer address and be missing on the page.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`/pages/operateCenter/TransferOrderList?storeNo=${opening.storeNo}&contractNo=${opening.number}`)}`)
  await app.top.getByRole('button', { name: /^下一步执行人/ }).click()
  await page.locator('.panel').getByText(next.ainfoRealname).click()
  const send = app.top.getByRole('button', { name: '确认转单' })
  const method = 'storefront_app_updateStorefrontOpenHandler'
  // The transfer does not take place and no answer comes. The page may claim neither success nor
  // failure, and asking again finds nothing.
  backend.force(method, { drop: true, times: 1 })
  await send.click()
  await expect(app.top.getByText(/结果尚未确认/)).toBeVisible()
  await app.top.getByRole('button', { name: '再查一次' }).click()
  await expect(page.getByText('暂未查到，可能仍在处理中')).toBeVisible()
  // This time the transfer is done and only the answer is lost. The success must come from looking
  // the opening up, and the handler below proves it right.
  backend.force(method, { lost: true, times: 1 })
  await send.click()
  await expect(page.getByText('转单成功')).toBeVisible()
  expect(opening.handler).toBe('1005')
})
