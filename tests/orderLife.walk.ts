/*
 * Takes each kind of order through its whole life, with a dispatcher and a worker in two separate
 * browser contexts on one backend. The table of lives supplies what differs: the steps of the
 * dispatch, the steps of the handling, the fields expected in the end and the label of the finish.
 * A loop makes one test of each entry, in which the dispatch raises the notice on the worker's
 * page, the worker saves, finishes and finds the order again, and the dispatcher looks it up in
 * the history. The record is fetched once from the backend and checked in place after the finish.
 */
import type { Page } from '@playwright/test'
import { orderKinds, type OrderKind } from '../src/domain/orderKinds'
import { appOn, expect, test, type App } from './app'
import { addPhoto, choose, host, now, tap, type, workers, type Step } from './orderSteps'

test.use({ permissions: ['geolocation', 'camera'], geolocation: { latitude: 30.2741, longitude: 120.1551 } })

// Applies to all tests of the file, each of which runs two apps through a long chain of steps.
test.describe.configure({ timeout: 60_000 })

const agreed = { locationPermission1: true, locationPermission: 1, permissionCamera5: true, locationPermission4: true, storagePermission2: true, storagePermission: 1, permissionCamera: 1 }

/**
 * Has the same shape as the steps made by type or choose, so it can stand in the lists below
 * without a call.
 */
const pointAtMap: Step = async (app, page) => {
  await app.top.getByRole('button', { name: '地图选点' }).click()
  await page.getByRole('button', { name: '确定' }).click()
}

/**
 * The steps run in the order of their lists, on the dispatcher's page for dispatched and on the
 * worker's page for handled.
 */
interface Life {
  dispatched: Step[]
  handled: Step[]
  /** fields of the finished order */
  stored: Record<string, unknown>
  /**
   * Label of the button that ends the order; left out, it is 处理结束.
   */
  finish?: string
}

/**
 * Keyed by the kinds themselves, so a new kind fails to compile until it has an entry here.
 * Choices are made by their label but stored as numbers, such as 售后回访 as 4. Two chosen workers are
 * stored in one string: 王小军 and 钱琳 give '1004,1008'.
 */
const lives: Record<OrderKind['key'], Life> = {
  bus: {
    dispatched: [
      type('客户名称', '云栖茶馆'), type('客户电话', '13800001234'), type('客户负责人', '陈美玲'), pointAtMap,
      choose('经营类型', '零售业'), choose('信息来源', '亲戚朋友介绍'), workers('业务员', '王小军'),
    ],
    handled: [type('位置', '店内'), now('拜访日期'), choose('拜访类型', '售后回访'), tap('意向')],
    stored: { bus_customername: '云栖茶馆', bus_currentrole: '1004', bus_customerpos: '店内', bus_visitingtype: 4, bus_intcustomer: 1 },
  },
  deal: {
    dispatched: [host, type('报警描述', '门磁报警'), workers('出警人员', '王小军')],
    handled: [now('处警时间'), choose('处警分析', '人为原因'), choose('实际警情', '其他'), choose('处警结果', '客户接客户来电无异常')],
    stored: { deal_currentrole: '1004', deal_iscome: '1', deal_operalarm: 5, deal_dealactual: 0, deal_dealmemo: 3 },
  },
  epc: {
    dispatched: [host, choose('类型', '增装设备'), workers('工程人员', '王小军')],
    handled: [now('施工日期'), now('施工完成日期'), type('任务描述', '安装主机'), type('备注', '运行正常')],
    stored: { epc_type: 3, epc_currentrole: '1004', turn_up: '1', epc_taskmemo: '安装主机', epc_note: '运行正常' },
    finish: '申请验收',
  },
  repair: {
    dispatched: [host, choose('任务来源', '客户报修'), now('期望上门时间'), workers('维修人员', '王小军', '钱琳')],
    handled: [now('维修完成时间'), type('故障现象', '黑屏'), choose('故障原因', '电池老化'), choose('处理结果', '已处理')],
    stored: { expectTime: expect.stringMatching(/^\d{4}-/), repairs_currentrole: '1004,1008', turn_up: '1', repairs_badnote: '黑屏', repairs_badmemo: 8, repairs_dealmemo: 0 },
  },
  xj: {
    dispatched: [host, choose('任务来源', '电话回访'), choose('巡检类型', '季度巡检'), workers('巡检人员', '王小军', '吴浩')],
    handled: [type('处理结果', '各防区正常')],
    stored: { xj_currentrole: '1004,1009', turn_up: '1', xj_dealmemo: '各防区正常' },
  },
}

async function signIn({ top }: App, page: Page) {
  await top.getByRole('radio', { name: '是', exact: true }).click()
  await top.getByRole('button', { name: '现场签到' }).click()
  const card = page.getByRole('dialog', { name: '签到' })
  // The address is filled in after the card opens. Signing in waits for it, so that the button is
  // not pressed on a card without a place.
  await expect(card.locator('.address')).not.toBeEmpty()
  await card.getByRole('button', { name: '签到', exact: true }).click()
  await expect(top.getByRole('button', { name: '重签' })).toBeVisible()
}

/** Finds the order by its number among those that stand under the tab. */
async function find({ top }: App, tab: string, number: string) {
  await top.getByRole('tab', { name: tab }).click()
  await top.getByRole('searchbox').fill(number)
  await top.getByRole('searchbox').press('Enter')
  // Exactly one row may remain, which lets the callers click an article or a button without saying
  // which.
  await expect(top.getByRole('article')).toHaveCount(1)
}

// Object.entries widens the keys to string, which is why the key is cast before the lookup in
// orderKinds.
for (const [key, { dispatched, handled, stored, finish = '处理结束' }] of Object.entries(lives)) {
  const kind = orderKinds[key as OrderKind['key']]

  test(`${kind.name}: from its dispatch to its end`, async ({ app: office, page: desk, backend, browser }) => {
    const problems: string[] = []
    // A context of its own keeps the worker's login and storage apart from the dispatcher's, who
    // uses the page of the fixture.
    const hand = await (await browser.newContext()).newPage()
    const worker = appOn(hand, backend, problems)
    // Sites without devices are photographed as other orders are.
    backend.state.siteDevices = []
    const begin = async (app: App, page: Page, name: string) => {
      await page.clock.install()
      await app.start({ stored: agreed })
      await app.logIn(name)
      await app.top.getByRole('button', { name: '应用中心' }).click()
    }
    // The two apps can start side by side because they share nothing but the backend. The steps
    // later on run one by one, as each builds on the screen left by the last.
    await Promise.all([begin(office, desk, 'dispatcher'), begin(worker, hand, 'patrol')])

    await office.top.getByRole('button', { name: '派单应用' }).click()
    await office.top.getByRole('button', { name: kind.name }).click()
    for (const step of dispatched) await step(office, desk)
    await office.top.getByRole('button', { name: '派单', exact: true }).click()
    await hand.getByRole('button', { name: `您有新的${kind.name}` }).click()
    // The order just sent is the last in the list. record is the live object, so the checks after
    // the finish see what the worker has changed.
    const { record } = backend.state.orders.at(-1)!
    const number = record[`${kind.prefix}showid`]
    const sent = backend.calls.filter(({ method }) => /findFormShowId|SendForm/.test(method))
    // Exactly two calls are expected: the first fetches a number, the second sends the form. The
    // form must carry the number under which the order was stored.
    expect(sent).toMatchObject([{}, { params: { formjson: { [`${kind.prefix}showid`]: number } } }])

    await worker.top.getByRole('button', { name: '接单', exact: true }).click()
    await expect(worker.top.getByRole('button', { name: '暂存' })).toBeVisible()
    if (key !== 'bus') await signIn(worker, hand)
    await addPhoto(worker, hand)
    await worker.top.getByRole('button', { name: '暂存' }).click()
    await expect(hand.getByText('暂存成功')).toBeVisible()
    await hand.clock.runFor(1100)


    // The first two characters of the name form the label: 维修单 gives 维修, hence 维修工单.
    await worker.top.getByRole('button', { name: `${kind.name.slice(0, 2)}工单` }).click()
    await find(worker, '处理中', number)
    await worker.top.getByRole('button', { name: '点击处理' }).click()
    for (const step of handled) await step(worker, hand)
    await worker.top.getByRole('button', { name: finish }).click()
    await expect(hand.getByText('处理成功')).toBeVisible()
    await hand.clock.runFor(1100)
    // The prefix completes the field name, for instance repairs_formStat, and 2 is the state of a
    // finished order.
    expect(record).toMatchObject({ ...stored, [`${kind.prefix}formStat`]: 2 })
    expect(record[kind.photosField][0]).toMatchObject({ url1: expect.stringContaining('kms'), picTime1: expect.stringMatching(/^\d{4}-/) })

    await find(worker, '已完成', number)
    await worker.top.getByRole('article').click()
    await expect(worker.top.getByText('已结束')).toBeVisible()
    await expect(worker.top.getByRole('button', { name: '图片1' })).toBeVisible()
    await expect(worker.top.getByRole('button', { name: finish })).toHaveCount(0)

    // Each page has its own clock, so moving the worker's has not moved this one; the dispatch
    // page still has to close.
    await desk.clock.runFor(1100)
    await expect(office.top).toHaveAttribute('data-path', /formapplication$/)
    await office.back()
    await office.top.getByRole('button', { name: '派单历史' }).click()
    // The history starts with the bus kind, so the filter is needed for the others.
    if (key !== 'bus') {
      await office.top.getByRole('button', { name: '筛选' }).click()
      await desk.getByRole('button', { name: kind.name }).click()
      await desk.getByRole('button', { name: '确认' }).click()
    }
    await find(office, '已完成', number)
    await expect(office.top.getByRole('article')).toContainText('结束')
    // Opened by the test itself and therefore closed here. The problems collected for the worker's
    // app are checked after that.
    await hand.context().close()
    expect(problems).toEqual([])
  })
}
