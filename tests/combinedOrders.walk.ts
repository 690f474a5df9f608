/*
 * Runs the kinds of work order through their one-page forms, from dispatch over saving to the
 * finish. The table `lives` holds what differs between the kinds, as steps to perform and values
 * to expect, and the loop below turns each entry into a test. A last test hands an order on to a
 * colleague. The browser's clock is replaced, so the tests push it forward where a page waits
 * before it leaves.
 */
import type { Page } from '@playwright/test'
import { orderKinds, type OrderKind } from '../src/domain/orderKinds'
import { expect, test, type App } from './app'
import { addPhoto, choose, now, photo, rest, tap, type, type Step } from './orderSteps'

test.describe.configure({ timeout: 60_000 })

const agreed = { locationPermission1: true, locationPermission: 1, storagePermission2: true, storagePermission: 1, permissionCamera: 1, permissionCamera2: true }

/**
 * What one kind needs for its test: `dispatched` is done before 派单 and `handled` before 处理结束, both
 * in the given order, since the steps work on the same open page.
 */
interface Life {
  dispatched: Step[]
  handled: Step[]
  /** of the finish, as `subtype`, `operate`, `isover` */
  codes: [string, string, string]
  /**
   * Fields expected in the form of the finishing request; others may be there as well.
   */
  sent: Record<string, unknown>
  /**
   * The message after saving. It is 暂存成功 unless given, and `xj` is the one kind that has another.
   */
  saved?: string
}

/**
 * Gives back a step instead of acting at once, so a call must be run with `(app, page)`. The panel
 * stays open when the choice is refused, which the test of duplicates relies on.
 */
const pick = (name: string, found: string): Step => async (app, page) => {
  await app.top.getByRole('button', { name }).click()
  await page.locator('.panel').getByRole('button', { name: found }).click()
}
const zonePicture: Step = (app, page) => addPhoto(app, page, app.top.getByRole('button', { name: '添加防区图' }))

/**
 * The key type demands an entry for each order kind, so a new kind fails to compile until it is
 * described here. Steps use the labels on screen, `sent` the codes behind them: 电池老化 is sent as
 * the text '8', 无法处理 as the number 2.
 */
const lives: Record<OrderKind['key'], Life> = {
  bus: {
    dispatched: [choose('经营类型', '零售业')],
    handled: [now('拜访日期'), choose('拜访类型', '签约'), tap('意向'), zonePicture],
    codes: ['0', '0', '1'],
    sent: { user_string3: 9, bus_visitingtype: 3, bus_intcustomer: 1, bus_currentstep: 0, zonepicurl: expect.stringContaining('kms') },
  },
  deal: {
    dispatched: [now('报警时间'), type('报警描述', '门磁报警')],
    handled: [now('出警时间'), choose('实际警情', '不明原因'), choose('处警结果', '已处警')],
    codes: ['0', '1', '1'],
    sent: { deal_alarmdemo: '门磁报警', deal_dealactual: 21, deal_dealmemo: 5, deal_currentrole: '' },
  },
  epc: {
    dispatched: [choose('类型', '拆除设备')],
    handled: [now('施工日期'), now('施工完成日期'), type('任务描述', '拆除主机')],
    codes: ['0', '1', '1'],
    sent: { epc_type: 1, epc_taskmemo: '拆除主机' },
  },
  repair: {
    dispatched: [now('报修时间')],
    handled: [type('故障现象', '黑屏'), choose('故障原因', '电池老化'), choose('处理结果', '无法处理')],
    codes: ['2', '0', '1'],
    sent: { repairs_badnote: '黑屏', repairs_badmemo: '8', repairs_dealmemo: 2 },
  },
  xj: {
    dispatched: [choose('巡检类型', '定期')],
    handled: [type('处理结果', '正常'), type('主机意见', '满意')],
    codes: ['0', '1', '1'],
    sent: { xj_type: 1, xj_dealmemo: '正常', xj_usrmemo: '满意' },
    saved: '处理成功',
  },
}

/**
 * Written out because the spelling varies and cannot be built from the key: `dealformHandle`, but
 * `epcFormHandle`.
 */
const pageOf = { bus: 'busform/busFormHandle', deal: 'dealform/dealformHandle', epc: 'epcform/epcFormHandle', repair: 'repairform/repairFormHandle', xj: 'xjform/xjFormHandle' }

/**
 * Waits for the line with the current handler, so that no button is pressed before the order is
 * loaded.
 */
async function open(app: App, page: Page, url: string, key: OrderKind['key'], formId: string) {
  await page.goto(`${url}/?open=${encodeURIComponent(`/pages/applicationCenter/${pageOf[key]}?formId=${formId}`)}`)
  await expect(app.top.getByText(/^当前处理人/)).toBeVisible()
}

for (const [key, { dispatched, handled, codes, sent, saved = '暂存成功' }] of Object.entries(lives)) {
  const kind = orderKinds[key as OrderKind['key']]
  const { prefix } = kind

  test(`${kind.name} on one page: dispatched, saved, finished`, async ({ app, page, backend }) => {
    // A function, because the calls grow during the test and must be read anew at each check.
    const posts = () => backend.calls.filter(({ method }) => method === 'form_api_submitForm').map(({ params }) => params)
    // The message has to be checked first: moving the clock by 1100 ms lets the page leave for the
    // start page.
    const home = async (text: string) => {
      await expect(page.getByText(text)).toBeVisible()
      await page.clock.runFor(1100)
      await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
    }
    // An older form has left the order to its dispatcher.
    const { record, id } = backend.state.orders.findLast(({ kind: { formtype }, record }) => formtype === kind.formtype && record[`${prefix}isusing`] === 0 && record[`${prefix}formStat`] === 0)!
    // Must happen before the page is opened. The order now lies with 1003, the manager's account,
    // at step 1 and without a history.
    Object.assign(record, { [`${prefix}currentstep`]: 1, [`${prefix}currentrole`]: '1003', [`${prefix}steprecord`]: [], bus_customertel: '13900001234' })

    // Installed before the app starts, so that its timers already run on this clock.
    await page.clock.install()
    await app.start({ stored: agreed })
    await app.logIn('manager')
    await open(app, page, backend.url, kind.key, id)
    const pass = (name: string) => app.top.getByRole('button', { name, exact: true }).click()
    await pass('派单')
    await expect(page.getByText('请选择工单执行人').first()).toBeVisible()
    await rest(page)
    for (const step of dispatched) await step(app, page)
    await pick('系统推荐', '李志强')(app, page)
    // The same colleague is chosen from the second list too and refused; another one is then taken
    // from the panel that is still open.
    await pick('手动录入', '李志强')(app, page)
    await expect(page.getByText('工单执行人不能重复选择')).toBeVisible()
    await page.locator('.panel').getByRole('button', { name: '王小军' }).click()
    await pass('派单')
    await home('派单成功')
    const passed = { subtype: '0', operate: '0', isover: '0' }
    // One entry in the list proves that the attempt without an executor sent nothing. The two
    // chosen are joined with a comma.
    expect(posts()).toMatchObject([{ ...passed, formjson: { [`${prefix}currentrole`]: '1003,1004' } }])

    // Here alone a further step lies between dispatch and handling; it leaves 1003 as the single
    // handler.
    if (key === 'bus') {
      await open(app, page, backend.url, kind.key, id)
      await type('备注', '请尽快拜访')(app, page)
      await pick('系统推荐', '李志强')(app, page)
      await pass('提交')
      await home('提交成功')
      expect(posts().at(-1)).toMatchObject({ ...passed, formjson: { bus_note: '请尽快拜访', bus_currentrole: '1003' } })
    }

    await open(app, page, backend.url, kind.key, id)
    await pass('暂存')
    await home(saved)
    expect(posts().at(-1)).toMatchObject({ subtype: '2', operate: '1' })

    await open(app, page, backend.url, kind.key, id)
    // The second place is filled and the first left free, so the finish must send an empty `url1`
    // and an address in `url2`.
    const place = app.top.getByRole('button', { name: '添加图片2' })
    if (key === 'deal') {
      // Whoever is not on site has only stored pictures to show.
      const album = page.waitForEvent('filechooser')
      // The wait for the file chooser begins before this click; the other way round the event
      // could pass unheard.
      await place.click()
      await (await album).setFiles(photo)
    } else await addPhoto(app, page, place)
    for (const step of handled) await step(app, page)
    backend.force('form_api_submitForm', { lost: true })
    await pass('处理结束')
    await expect(page.getByText('处理成功')).toBeVisible()
    const [subtype, operate, isover] = codes
    expect(posts().at(-1)).toMatchObject({ subtype, operate, isover, formjson: { ...sent, url1: '', url2: expect.stringContaining('kms') } })

    // The answer got lost, but the order tells that it had arrived.
    await expect(app.top.getByRole('button', { name: '已结束' })).toBeVisible()
    expect(record[`${prefix}formStat`]).toBe(2)
    expect(await app.stored('orderDrafts')).toEqual({})
  })
}

test('an order is handed on from its page, and a refusal keeps the choice', async ({ app, page, backend }) => {
  // The order must lie with 1004, the account that logs in as patrol below, and be neither unused
  // nor finished.
  const { record, id } = backend.state.orders.findLast(({ record }) => record.deal_isusing === 1 && record.deal_formStat === 0 && record.deal_currentrole === '1004')!
  await page.clock.install()
  await app.start({ stored: agreed })
  await app.logIn('patrol')
  await open(app, page, backend.url, 'deal', id)
  await app.top.getByRole('button', { name: '转单' }).click()
  await pick('手动录入', '李志强')(app, page)
  backend.force('form_api_formTransfer', { code: 500, msg: '转单服务繁忙' })
  await app.top.getByRole('button', { name: '确认转单' }).click()
  await expect(page.getByText('转单服务繁忙')).toBeVisible()
  await rest(page)
  // The choice is still there after the refusal, so the second press sends it without choosing
  // again.
  await expect(app.top.getByRole('button', { name: '移除李志强' })).toBeVisible()
  await app.top.getByRole('button', { name: '确认转单' }).click()
  await expect(page.getByText('转单成功')).toBeVisible()
  await page.clock.runFor(1100)
  await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
  expect(record.deal_currentrole).toBe('1003')
})
