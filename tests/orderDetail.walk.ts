/*
 * Walks the page of a single order in a browser, beside a backend whose records the tests read and
 * write directly. A test logs in as patrol, takes an order from backend.state, puts its record
 * into the state it needs and then opens it through a tapped notice, so that the page reads the
 * prepared record. backend.force bends single replies, and the outcome is checked on screen as
 * well as in backend.state and backend.calls. Where a test installs the page clock, it does so
 * before the app starts and later moves it on by hand to fire timers that are due.
 */
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'
import { addPhoto, rest, type } from './orderSteps'

// Both permissions are granted to the browser context beforehand, so that asking for the camera or
// the position does not end in a browser prompt, which a test could not answer from within the
// page.
test.use({ permissions: ['geolocation', 'camera'], geolocation: { latitude: 30.2741, longitude: 120.1551 } })

const area = '/pages/applicationCenter'
const agreed = { locationPermission1: true, locationPermission: 1, permissionCamera5: true, locationPermission4: true, storagePermission2: true, storagePermission: 1, permissionCamera: 1 }
/** An order of the kind that waits for the patrol worker alone. */
function waitingOrder({ state }: Backend, formtype: string) {
  // The prefix of the kind builds the field names: for '3' these are repairs_isusing,
  // repairs_formStat and repairs_currentrole. The role is compared as a whole string, so an order
  // shared as '1004,1008' does not match. What comes back is the object inside state.orders, not a
  // copy, which is why tests can change its record and later read there what the app has written.
  // With no match the value is undefined despite the exclamation mark, and the first access to it
  // throws.
  const order = state.orders.find(({ kind, record }) => kind.formtype === formtype
    && record[`${kind.prefix}isusing`] === 0 && record[`${kind.prefix}formStat`] === 0 && record[`${kind.prefix}currentrole`] === '1004')!
  return order
}

/**
 * Derived from the function, so the type follows whatever state.orders holds and needs no upkeep
 * of its own.
 */
type Order = ReturnType<typeof waitingOrder>

async function start(app: App) {
  await app.start({ stored: agreed })
  await app.logIn('patrol')
}

/**
 * Returns once the heading and the 工单信息 button are visible. A test that makes the form or the
 * dictionary fail pushes its notice itself instead of waiting here. A refused uniform_query2 does
 * not stop this function; the test looks for that failure afterwards.
 */
async function openOrder(app: App, backend: Backend, { id, kind }: Order) {
  backend.push('patrol', { msgType: kind.msgType, formId: id, subject: kind.name }, { tapped: true })
  await expect(app.top.getByRole('heading', { level: 1, name: kind.name })).toBeVisible()
  await expect(app.top.getByRole('button', { name: /^工单信息/ })).toBeVisible()
}

async function openAccepted(app: App, backend: Backend, formtype: string) {
  const order = waitingOrder(backend, formtype)
  // Acceptance is written straight into the record, with no click and no request. It has to
  // precede openOrder, because the page would otherwise read an order still waiting and offer 接单.
  order.record[`${order.kind.prefix}isusing`] = 1
  await openOrder(app, backend, order)
  return order
}

test('an order that moved on unseen shows how it stands, and a finish tells at the rows what is missing', async ({ app, backend, page }) => {
  await page.clock.install()
  await start(app)
  const order = waitingOrder(backend, '2')
  // With no store number the finish asks for 至少上传一张图片. The later test that gives the order the
  // site of a 报警主机 meets the photos per group and another message.
  order.record.store_no = ''
  await openOrder(app, backend, order)
  // The backend carries the acceptance out but its answer does not arrive. The page has to learn
  // from the order itself that it was accepted, and the finish button below is the proof of it.
  backend.force('form_api_RecieveForm', { lost: true })
  await app.top.getByRole('button', { name: '接单' }).click()
  const finish = app.top.getByRole('button', { name: '申请验收' })
  // Two quick clicks must leave a single toast: toHaveText with a plain string fails when the
  // locator matches more than one element. The toast names just the first of the six gaps.
  await finish.dblclick()
  await expect(page.locator('.toast')).toHaveText('请选择是否到场')
  // Given an array, toHaveText checks the number and the order of the alerts too, so one message
  // too many fails as surely as one missing.
  await expect(app.top.getByRole('alert')).toHaveText([
    '请选择是否到场', '至少上传一张图片', '施工日期不能为空', '施工完成日期不能为空', '任务描述不能为空', '备注不能为空',
  ])
  // The order ends in the backend while the page still shows it as open. The save that follows
  // runs into this, and the page must turn to 已结束 instead of keeping its form.
  order.record.epc_formStat = 2
  await rest(page)
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(app.top.getByText('已结束')).toBeVisible()
})

test('an order is handed to a colleague', async ({ app, backend, page }) => {
  await page.clock.install()
  await start(app)
  const order = await openAccepted(app, backend, '3')
  await app.top.getByRole('button', { name: '转单' }).click()
  await rest(page)
  const card = page.getByRole('dialog', { name: '转单' })
  // The first try goes out with nobody chosen and must be stopped by a message, with the card left
  // open for the choice that follows.
  await card.getByRole('button', { name: '转单' }).click()
  await expect(page.getByText('请选择需要转单的维修人员')).toBeVisible()
  await card.getByRole('button', { name: /^维修人员/ }).click()
  await page.getByRole('button', { name: /钱琳/ }).click()
  await rest(page)
  await card.getByRole('button', { name: '转单' }).click()
  await expect(page.getByText('转单成功')).toBeVisible()
  // The colleague takes the place of the patrol worker: '1004' becomes '1008', not '1004,1008'.
  expect(order.record.repairs_currentrole).toBe('1008')
  // Fires the page timers due within 1100 ms, so that the return to the index need not be waited
  // for in real time.
  await page.clock.runFor(1100)
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/index')
})

test('what was entered outlives a lost network, a refusal that closes the page, and an ended app', async ({ app, backend, page }) => {
  await page.clock.install()
  await start(app)
  const order = await openAccepted(app, backend, '4')
  // type returns a step, a function of app and page, hence the second pair of brackets.
  await type('处理结果', '二号防区需更换')(app, page)
  await addPhoto(app, page)
  const save = app.top.getByRole('button', { name: '暂存' })

  await page.context().setOffline(true)
  await save.click()
  await expect(page.getByText('网络不给力，请稍后')).toBeVisible()
  // The save must stop before the form is submitted: the method may not appear among the calls at
  // all, not even as a failed one.
  expect(backend.calls.map(({ method }) => method)).not.toContain('form_api_submitForm')
  await page.context().setOffline(false)

  await rest(page)
  // The refusal holds for one call, so the save after the restart gets through. It also closes the
  // page, which makes the draft the one place where text and photo can survive.
  backend.force('form_api_submitForm', { code: 500, msg: '系统维护中', times: 1 })
  await save.click()
  await expect(page.getByText('系统维护中')).toBeVisible()
  await page.clock.runFor(1100)
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/index')

  // A reload drops all that the page held in memory. Whatever shows up afterwards comes from
  // storage or from the backend, and the record has not received the text yet.
  await page.reload()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/index')
  await openOrder(app, backend, order)
  await expect(app.top.getByRole('status')).toContainText('已恢复上次未提交的内容')
  await expect(app.top.getByRole('textbox', { name: '处理结果' })).toHaveValue('二号防区需更换')
  await expect(app.top.getByRole('button', { name: '图片1' }).locator('img')).toBeVisible()
  await save.click()
  await expect(page.getByText('暂存成功')).toBeVisible()
  expect(order.record.xj_dealmemo).toBe('二号防区需更换')
  await page.clock.runFor(1100)
  // Opened once more after the successful save, the page shows the same text, now from the record.
  // No status line may appear, because the draft has to be gone once it was stored.
  await openOrder(app, backend, order)
  await expect(app.top.getByRole('textbox', { name: '处理结果' })).toHaveValue('二号防区需更换')
  await expect(app.top.getByRole('status')).toHaveCount(0)
})

test('entries never slip over what others have written since, nor over the same order saved on a page above', async ({ app, backend, page }) => {
  await start(app)
  const order = await openAccepted(app, backend, '3')
  const note = app.top.getByRole('textbox', { name: '备注' })
  await note.fill('带梯子')
  // Waits until the draft is written, since typing and storing are separate steps. A reload before
  // that could lose the entry and the test would prove nothing.
  await expect.poll(async () => Object.keys((await app.stored('orderDrafts')) ?? {})).toHaveLength(1)
  await page.reload()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/index')
  // The record changes between the draft and the next opening. The text of the record must then
  // stand in the field, with the draft offered behind 用我填写的 rather than put over it.
  order.record.repairs_note = '已换电池'
  await openOrder(app, backend, order)
  await expect(note).toHaveValue('已换电池')
  await app.top.getByRole('button', { name: '用我填写的' }).click()
  await expect(note).toHaveValue('带梯子')

  // Opens the same order a second time on top of the first, so two pages of it are stacked. note
  // is looked up anew at each use and thus means the field of whichever page is on top.
  await openOrder(app, backend, order)
  await expect(page.locator('[data-path$="repairDetails"]')).toHaveCount(2)
  await note.fill('梯子在店内')
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(page.locator('[data-path$="repairDetails"]')).toHaveCount(1)
  // The page beneath still held 带梯子 from before. It must take over what was saved above, or its
  // next save would put the old text back.
  await expect(note).toHaveValue('梯子在店内')
})

test('leaving with unsaved edits is asked about, and giving them up clears them', async ({ app, backend, page }) => {
  await start(app)
  const order = await openAccepted(app, backend, '3')
  await type('备注', '带梯子')(app, page)
  // Two ways out are tried: going back through the app, and the 返回 button of the page. Each is
  // matched with a dialog of different wording. Cancelling the first must leave the entry
  // untouched.
  await app.back()
  await page.getByRole('alertdialog', { name: /退出则不保留内容更改/ }).getByRole('button', { name: '取消' }).click()
  await expect(app.top.getByRole('textbox', { name: '备注' })).toHaveValue('带梯子')
  await app.top.getByRole('button', { name: '返回' }).click()
  await page.getByRole('alertdialog', { name: /请点击底部暂存按钮/ }).getByRole('button', { name: '退出并清空' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/index')
  // Opening the order again shows whether the discarded text was really cleared or returns as a
  // draft.
  await openOrder(app, backend, order)
  await expect(app.top.getByRole('textbox', { name: '备注' })).toHaveValue('')
})

test('the acceptance of a site wants every photo and is stored before the order', async ({ app, backend, page }) => {
  await page.clock.install()
  await start(app)
  const order = waitingOrder(backend, '2')
  // Fills the fields whose absence the first test lists, so that the photos alone can hold up the
  // finish. The store number is taken from a site with a 报警主机, which brings up the photo groups.
  Object.assign(order.record, {
    epc_isusing: 1, turn_up: '0', epc_date: '2025-03-07', epc_finishtime: '2025-03-07 10:00:00', epc_taskmemo: '安装', epc_note: '正常',
    store_no: backend.state.siteDevices.find(({ category }) => category === '报警主机')!.storeNo,
  })
  await openOrder(app, backend, order)
  const shop = app.top.getByRole('listitem').filter({ hasText: '门店全景' })
  await addPhoto(app, page, shop.getByRole('figure', { name: '店内全景' }).getByRole('button', { name: '添加图片' }))
  // Raises the number of the group; the fqNum of 2 expected at the end comes from this click.
  await shop.getByRole('button', { name: '增加' }).click()
  await app.top.getByRole('button', { name: '申请验收' }).click()
  await expect(app.top.getByRole('alert')).toHaveText('请上传防区图片')
  await rest(page)
  // A save accepts the incomplete photos that the finish has just refused.
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(page.getByText('暂存成功')).toBeVisible()
  // filter keeps the order in which the calls came in. The check standing first therefore proves
  // that the photos were stored before the form was submitted.
  const [check, saved] = backend.calls.filter(({ method }) => /form_check_create|submitForm/.test(method))
  expect([check!.method, saved!.method]).toEqual(['form_check_create', 'form_api_submitForm'])
  expect(backend.state.orderChecks.get(order.record.epc_showid)).toMatchObject({ checkStatus: 'Storage' })
  const groups = backend.state.orderChecks.get(order.record.epc_showid)!.check_info.picData
  // Arrays in toMatchObject must agree in length, so the group has exactly three slots. The one
  // photo sits in the second, and the two others stay in the list as empty slots.
  expect(groups.at(-1)).toMatchObject({ fqNum: 2, picList: [{ pic: '' }, { pic: expect.stringContaining('kms') }, { pic: '' }] })
})

test('a refused query never puts an empty acceptance in the place of stored photos', async ({ app, backend, page }) => {
  await start(app)
  const order = waitingOrder(backend, '2')
  const storeNo = backend.state.siteDevices.find(({ category }) => category === '报警主机')!.storeNo
  Object.assign(order.record, { epc_isusing: 1, store_no: storeNo })
  const pic = '/kms/sample/门头照.svg'
  const picData = [{ deviceId: '', model: '门店全景', name: '', category: '', quantity: 1, fqNum: 1, checkAccept: '', picList: [{ title: '店内全景', pic, pics: [pic] }] }]
  // The stored acceptance hangs on epc_showid, the key under which it is read back below. The cast
  // to never lets a partial entry pass the type check.
  backend.state.orderChecks.set(order.record.epc_showid, { form_showid: order.record.epc_showid, check_info: { optionsVauleArr: [], picData } } as never)

  backend.force('uniform_query2', { code: 500, msg: '查询繁忙' })
  await openOrder(app, backend, order)
  await expect(app.top.getByText('工单加载失败')).toBeVisible()
  // While the stored photos are unknown no save may be offered, because saving then would write an
  // empty acceptance over them.
  await expect(app.top.getByRole('button', { name: '暂存' })).toHaveCount(0)
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByRole('figure', { name: '店内全景' }).locator('img')).toBeVisible()
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(page.getByText('暂存成功')).toBeVisible()
  // After the second load the save must write back the photo it found, which shows that the page
  // took it over before storing.
  expect(backend.state.orderChecks.get(order.record.epc_showid)!.check_info.picData).toMatchObject([{ picList: [{ pic }] }])
})

test('a saved order closes under the page of a tapped notice, and the list below knows what was done there', async ({ app, backend, page }) => {
  await page.clock.install()
  await start(app)
  const [one, other] = backend.state.orders.filter(({ kind, record }) => kind.formtype === '3' && record.repairs_isusing === 0 && record.repairs_formStat === 0)
  // The filter above ignores the role, so both orders are handed to the patrol worker here. Just
  // the first is accepted; the second stays waiting and thus appears in the list.
  for (const { record } of [one!, other!]) record.repairs_currentrole = '1004'
  one!.record.repairs_isusing = 1
  await app.top.getByRole('button', { name: /^维修单/ }).first().click()
  await expect(app.top).toHaveAttribute('data-path', `${area}/repairform/repairform`)
  const row = app.top.getByRole('article').filter({ hasText: other!.record.repairs_createtime })
  await expect(row).toBeVisible()

  await openOrder(app, backend, one!)
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(page.getByText('暂存成功')).toBeVisible()
  // The second order is opened before the saved page has closed itself. The clock then fires that
  // delayed close, which must remove the saved page below and leave the new one on top.
  await openOrder(app, backend, other!)
  await page.clock.runFor(1100)
  await app.top.getByRole('button', { name: '接单' }).click()
  await expect(app.top.getByRole('button', { name: '暂存' })).toBeVisible()
  await app.back()
  // One step back reaches the list directly, so the saved page is no longer in the stack. The row
  // is gone as well, since its order was accepted on the page above.
  await expect(app.top).toHaveAttribute('data-path', `${area}/repairform/repairform`)
  await expect(row).toHaveCount(0)
})

test('an order that did not load loads at the second try, and leads to its host but not to a site out of bounds', async ({ app, backend, page }) => {
  await start(app)
  const order = waitingOrder(backend, '3')
  order.record.store_no = 'HZ2024002'
  backend.force('form_dictionary', { code: 500, msg: '字典读取失败' })
  // Pushed by hand and without a subject, because openOrder would wait for content that this
  // failed load does not bring.
  backend.push('patrol', { msgType: order.kind.msgType, formId: order.id }, { tapped: true })
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await app.top.getByRole('button', { name: 'HZ2024002' }).click()
  await expect(page.getByText('抱歉，您没有访问权限！')).toBeVisible()
  await app.top.getByRole('button', { name: /查看/ }).click()
  await expect(app.top).toHaveAttribute('data-path', `${area}/user/userDetails`)
})

test('a finished order offers nothing while it loads, nor after a failed load', async ({ app, backend }) => {
  await start(app)
  const order = waitingOrder(backend, '3')
  order.record.repairs_formStat = 2
  // Two replies wait in line: the first load is refused, the second answers 200 without any order
  // in it. The page has to treat both as failed; the third load gets the real answer.
  backend.force('form_api_getOneForm', { code: 500, msg: '查询繁忙' })
  backend.force('form_api_getOneForm', { code: 200 })
  backend.push('patrol', { msgType: order.kind.msgType, formId: order.id, subject: order.kind.name }, { tapped: true })
  await expect(app.top.getByText('工单加载失败')).toBeVisible()
  await app.top.getByRole('button', { name: '重新加载' }).click()
  // Counts the calls to make sure that the second load was really sent, since the failure text was
  // on screen before it as well.
  await expect.poll(() => backend.calls.filter(({ method }) => method === 'form_api_getOneForm').length).toBe(2)
  await expect(app.top.getByText('工单加载失败')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '接单' })).toHaveCount(0)
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByText('已结束')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '接单' })).toHaveCount(0)
})

test('the keyboard never rises over the field that it writes into', async ({ app, backend, page }) => {
  await start(app)
  await openAccepted(app, backend, '3')
  const note = app.top.getByRole('textbox', { name: '备注' })
  await note.tap()
  // The shorter viewport stands in for a keyboard that takes up the lower part of the screen.
  await page.setViewportSize({ width: 390, height: 480 })
  // Measured repeatedly until the layout has settled. The lower edge of the field must lie above
  // the save button: with y 300 and height 80 it ends at 380, so the button has to start below
  // 380.
  await expect.poll(async () => {
    const [field, button] = await Promise.all([note.boundingBox(), app.top.getByRole('button', { name: '暂存' }).boundingBox()])
    return field!.y + field!.height < button!.y
  }).toBe(true)
})
