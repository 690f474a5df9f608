/*
 * Walks on orders that change on the server while a worker has them open, by a second phone or by
 * a late or failed save. orderOf prepares an order in the backend, start and open bring a phone to
 * it, and save presses the button and waits for the expected message. The tests hold the backend's
 * own record: writing to it plays the colleague, reading it shows what was stored. Opening an
 * order again loads the page anew, so whatever survives came from the server or from the phone's
 * storage.
 */
import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { appOn, expect, test, type App } from './app'
import { addPhoto, rest, type } from './orderSteps'

/** Two workers have the same order open, each on his own phone. */
const agreed = { storagePermission2: true, storagePermission: 1, permissionCamera: 1, permissionCamera5: true, locationPermission: 1 }
const area = '/pages/applicationCenter'
/**
 * Both pages edit the same repair orders, so the loops below run their walks on each; the first
 * word serves the title.
 */
const pages = [['detail', 'repairform/repairDetails'], ['combined', 'repairform/repairFormHandle']] as const
test.describe.configure({ timeout: 60_000 })

/**
 * A second phone with a browser context of its own, so storage and login are not shared with the
 * first. Playwright sets it up just for the tests that name it. The problems gathered by appOn are
 * checked after the test body, so one of them fails a walk whose own checks passed.
 */
const shared = test.extend<{ other: { app: App; page: Page } }>({
  async other({ browser, backend }, use) {
    const problems: string[] = []
    const page = await (await browser.newContext()).newPage()
    await use({ app: appOn(page, backend, problems), page })
    await page.context().close()
    expect(problems).toEqual([])
  },
})

/**
 * Takes the first order of the form type whose status is 0 and makes it one that the workers can
 * edit. Field names begin with the prefix of the kind, as in repairs_formStat. The given values
 * come last and win over the defaults, as turn_up '2' does over '0' in the walk about the arrival.
 * If no order fits, the next line throws.
 */
function orderOf({ state }: Backend, formtype: string, values: object) {
  const order = state.orders.find(({ kind, record }) => kind.formtype === formtype && record[`${kind.prefix}formStat`] === 0)!
  const { prefix } = order.kind
  Object.assign(order.record, { [`${prefix}isusing`]: 1, [`${prefix}currentstep`]: 2, [`${prefix}currentrole`]: '1004,1003', [order.kind.handler]: '1004,1003', turn_up: '0', ...values })
  return order
}

/**
 * The clock has to be installed before the app loads, so that the app's timers run on it and a
 * walk can move time forward.
 */
async function start({ app, page }: { app: App; page: Page }, name: string) {
  await page.clock.install()
  await app.start({ stored: agreed })
  await app.logIn(name)
}

/**
 * The button shows that the order has been read and can be edited. An order that offers no such
 * button cannot be opened this way; the walk with the voided order goes to the address itself.
 */
async function open({ app, page }: { app: App; page: Page }, { url }: Backend, path: string, id: string) {
  await page.goto(`${url}/?open=${encodeURIComponent(`${area}/${path}?formId=${id}`)}`)
  await expect(app.top.getByRole('button', { name: '暂存' })).toBeVisible()
}

/**
 * Waiting for the message also means that the answer is in, so the record can be read right after
 * it. Walks that expect a refusal pass its text.
 */
async function save({ app, page }: { app: App; page: Page }, told = '暂存成功') {
  await app.top.getByRole('button', { name: '暂存' }).click()
  await expect(page.getByText(told)).toBeVisible()
}

for (const [name, path] of pages) {
  shared(`${name}: what both enter goes out together, and what both have changed is asked about`, async ({ app, page, other, backend }) => {
    const [one, two] = [{ app, page }, other]
    const { record, id } = orderOf(backend, '3', { repairs_badnote: '黑屏', repairs_note: '', repairs_gpsx: '120.1551', repairs_gpsy: '30.2741' })
    await Promise.all([start(one, 'patrol'), start(two, 'manager')])
    // Both phones have read the order before either saves. Without that the second would start
    // from the first one's changes and nothing would have to be merged.
    await Promise.all([open(one, backend, path, id), open(two, backend, path, id)])
    const photoOf = (phone: typeof one) => addPhoto(phone.app, phone.page, phone.app.top.getByRole('button', { name: /^添加图片1?$/ }).first())

    await type('备注', '带梯子')(app, page)
    await photoOf(one)
    await save(one)
    // The second phone still shows the note as it was at first, empty. Its save must leave the
    // first worker's note alone, as it changed another field.
    await type('故障现象', '主板烧坏')(two.app, two.page)
    await photoOf(two)
    await save(two)
    // Both added their photo to the first free place. The later one has to move on to url2, and
    // the two addresses must differ, or one photo would merely be stored twice.
    const stored = expect.stringContaining('kms')
    expect(record).toMatchObject({ repairs_note: '带梯子', repairs_badnote: '主板烧坏', repairs_pic: [{ url1: stored, url2: stored }] })
    expect(record.repairs_pic[0].url1).not.toBe(record.repairs_pic[0].url2)

    await Promise.all([open(one, backend, path, id), open(two, backend, path, id)])
    await type('备注', '梯子在店内')(app, page)
    await type('备注', '已换主板')(two.app, two.page)
    // Who saves last is asked, so the order of these two saves decides which phone sees the
    // question.
    await save(two)
    await save(one, '内容已被他人修改，请核对后再提交')
    await expect(app.top.getByRole('alert')).toContainText('备注已被他人修改')
    // The field shows the colleague's text; the worker's own is kept aside and comes back through
    // the menu item below.
    await expect(app.top.getByRole('textbox', { name: '备注' })).toHaveValue('已换主板')
    expect(record.repairs_note).toBe('已换主板')
    await rest(page)
    await app.top.getByRole('button', { name: '暂存' }).click()
    await page.getByRole('menuitem', { name: '用我填写的' }).click()
    await expect(page.getByText('暂存成功')).toBeVisible()
    // Choosing the own entry settles the note alone. The colleague's other field and the
    // coordinates stay as they are on the server.
    expect(record).toMatchObject({ repairs_note: '梯子在店内', repairs_badnote: '主板烧坏', repairs_gpsx: '120.1551', repairs_gpsy: '30.2741' })
  })
}

for (const [name, path] of pages) {
  shared(`${name}: a photo that found no room reaches the server once the worker wants it`, async ({ app, page, backend }) => {
    const one = { app, page }
    const { record, id } = orderOf(backend, '3', {})
    await start(one, 'patrol')
    await open(one, backend, path, id)
    await addPhoto(app, page, app.top.getByRole('button', { name: /^添加图片1?$/ }).first())
    await expect(app.top.locator('img[src^="blob:"]')).toBeVisible()
    // While the new photo is still on the phone, all four places are filled on the server, so it
    // cannot simply move to the next one as in the walk before.
    const [url1, url2, url3, url4] = ['甲', '乙', '丙', '丁'].map((sign) => `/kms/sample/${sign}.svg`)
    record.repairs_pic = [{ url1, url2, url3, url4 }]
    await open(one, backend, path, id)
    await app.top.getByRole('button', { name: '暂存' }).click()
    await page.getByRole('menuitem', { name: '用我填写的' }).click()
    await expect(page.getByText('暂存成功')).toBeVisible()
    // Once the worker insists, the photo takes the first place: an address under /kms/sample/
    // gives way to one under /kms/upload/.
    expect(record.repairs_pic[0].url1).toContain('/kms/upload/')
  })
}

shared('photos of an acceptance by two workers stay, also when the order itself is refused', async ({ app, page, other, backend }) => {
  const [one, two] = [{ app, page }, other]
  const path = 'epcform/epcDetails'
  const { record, id } = orderOf(backend, '2', { store_no: backend.state.siteDevices.find(({ category }) => category === '报警主机')!.storeNo })
  await Promise.all([start(one, 'patrol'), start(two, 'manager')])
  await Promise.all([open(one, backend, path, id), open(two, backend, path, id)])
  // The names of the figures can occur more than once; the last is used here, and pics reads the
  // last group of the record to match.
  const add = (phone: typeof one, place: string) =>
    addPhoto(phone.app, phone.page, phone.app.top.getByRole('figure', { name: place }).last().getByRole('button', { name: '添加图片' }))
  await add(one, '店内全景')
  await save(one)
  await add(two, '店内后方')
  // The refusal hits the order itself, not the photos. The second photo is on the server all the
  // same: of three places, two are filled and the first is still empty.
  backend.force('form_api_submitForm', { code: 500, msg: '系统维护中' })
  await save(two, '系统维护中')
  const pics = () => backend.state.orderChecks.get(record.epc_showid)!.check_info.picData.at(-1).picList.map(({ pic }: { pic: string }) => !!pic)
  expect(pics()).toEqual([false, true, true])

  await open(two, backend, path, id)
  await add(two, '相邻店铺门头')
  // The photo stored before the refusal must not come up as somebody else's change.
  await expect(two.app.top.getByRole('alert')).toHaveCount(0)
  await save(two)
  expect(pics()).toEqual([true, true, true])
})

for (const [name, path] of pages) {
  shared(`${name}: a report stays readable after a colleague has ended the order, and a voided one offers nothing`, async ({ app, page, backend }) => {
    const one = { app, page }
    const { record, id } = orderOf(backend, '3', {})
    await start(one, 'patrol')
    await open(one, backend, path, id)
    await type('备注', '门口有狗')(app, page)
    Object.assign(record, { repairs_formStat: 2, repairs_note: '已由同事处理' })
    await save(one, '工单已有变化，请核对')
    const mine = app.top.locator('.fold', { hasText: '我填写的内容（未提交）' })
    await expect(mine).toContainText('门口有狗')
    // The save reads the order first and finds it ended, so nothing is submitted.
    expect(backend.calls.map(({ method }) => method)).not.toContain('form_api_submitForm')

    record.repairs_formStat = 3
    await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/${path}?formId=${id}`)}`)
    await expect(mine).toContainText('门口有狗')
    await expect(app.top.getByRole('button', { name: /接单|暂存/ })).toHaveCount(0)
  })
}

shared('an earlier save that turns up late does not take the place of the newer one', async ({ app, page, backend }) => {
  const one = { app, page }
  const { record, id, kind } = orderOf(backend, '3', { repairs_note: '' })
  await start(one, 'patrol')
  backend.push('patrol', { msgType: kind.msgType, formId: id }, { tapped: true })
  const note = app.top.getByRole('textbox', { name: '备注' })
  await note.fill('第一次')
  // The phone gets no answer and cannot know whether the first text will still arrive.
  backend.force('form_api_submitForm', { drop: true })
  await save(one, '网络不给力，请稍后')
  await rest(page)
  await note.fill('第二次')
  await save(one)
  expect(record.repairs_note).toBe('第二次')
  await page.clock.runFor(1100)
  // Plays that late arrival: the server now holds the older text, yet the phone keeps the newer
  // one in the field, and the next save puts it back.
  record.repairs_note = '第一次'
  backend.push('patrol', { msgType: kind.msgType, formId: id }, { tapped: true })
  await expect(note).toHaveValue('第二次')
  await save(one)
  expect(record.repairs_note).toBe('第二次')

  // What a colleague takes out much later does not come back.
  await page.clock.fastForward(125_000)
  record.repairs_note = ''
  backend.push('patrol', { msgType: kind.msgType, formId: id }, { tapped: true })
  await expect(app.top.getByRole('button', { name: '暂存' })).toBeVisible()
  await expect(note).toHaveValue('')
  await expect(app.top.getByRole('alert')).toHaveCount(0)
})

shared('whoever leaves while the order is read is told when nothing was sent', async ({ app, page, backend }) => {
  const { record, id, kind } = orderOf(backend, '3', { repairs_note: '' })
  await start({ app, page }, 'patrol')
  backend.push('patrol', { msgType: kind.msgType, formId: id }, { tapped: true })
  const note = app.top.getByRole('textbox', { name: '备注' })
  await note.fill('带梯子')
  record.repairs_note = '已换电池'
  // The slow reading leaves time to go back while the save is still comparing. The colleague's
  // note makes that comparison end in a conflict, so nothing may be sent.
  backend.force('form_api_getOneForm', { delay: 1500 })
  await app.top.getByRole('button', { name: '暂存' }).click()
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
  await expect(page.getByText('工单尚未提交，填写内容已保留')).toBeVisible()
  expect(record.repairs_note).toBe('已换电池')
  backend.push('patrol', { msgType: kind.msgType, formId: id }, { tapped: true })
  // The text that was kept is offered when the order is opened again, and is put in the field when
  // chosen.
  await app.top.getByRole('button', { name: '用我填写的' }).click()
  await expect(note).toHaveValue('带梯子')
})

shared('a corrected answer about the arrival outlives a refusal', async ({ app, page, context, backend }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.2741, longitude: 120.1551 })
  const one = { app, page }
  const path = 'xjform/xjDetails'
  const { record, id } = orderOf(backend, '4', { turn_up: '2', turn_up_state: '2' })
  await page.clock.install()
  // Does by hand what start does, because this walk needs two more flags in the storage.
  await app.start({ stored: { ...agreed, locationPermission1: true, locationPermission4: true } })
  await app.logIn('patrol')
  await open(one, backend, path, id)
  await app.top.getByRole('radio', { name: '是', exact: true }).click()
  await app.top.getByRole('button', { name: '现场签到' }).click()
  const card = page.getByRole('dialog', { name: '签到' })
  await expect(card.locator('.address')).not.toBeEmpty()
  await card.getByRole('button', { name: '签到', exact: true }).click()
  await expect(app.top.getByRole('button', { name: '重签' })).toBeVisible()
  // Signing in on site stores the answer by itself, without the save button; hence the poll.
  await expect.poll(() => record.turn_up).toBe('1')
  await app.top.getByRole('radio', { name: '否', exact: true }).click()
  backend.force('form_api_submitForm', { code: 500, msg: '系统维护中' })
  await save(one, '系统维护中')
  await open(one, backend, path, id)
  // The server still holds '1' here, so the answer shown comes from the phone. The next save
  // brings it over, and turn_up has gone from '2' to '1' to '0'.
  await expect(app.top.getByRole('radio', { name: '否', exact: true })).toBeChecked()
  await save(one)
  expect(record.turn_up).toBe('0')
})
