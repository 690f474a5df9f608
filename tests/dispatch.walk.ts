/*
 * Drives the dispatch forms in a browser against a backend whose state and recorded calls the
 * tests read and change directly. A test logs in as the dispatcher, opens a form by its address,
 * fills it with shared steps and then checks both the page and what the backend stored. Replies
 * are bent with backend.force, which has to be set before the tap whose request it should meet.
 * The dispatch number epc_showid ties the sendings together: one order sent again keeps its
 * number, an order of its own gets another.
 */
import type { Page } from '@playwright/test'
import { expect, test, type App } from './app'
import { filmOfCode } from './codeFilm'
import { choose, host, rest, type, workers } from './orderSteps'

/**
 * The serial J55501234 and the model PT2N come back in the binding test below, which expects a
 * device with just these values, so the text and that test change together.
 */
const film = filmOfCode('www.example.com\rJ55501234\rABCDEF\rPT2N(1080P)')
// The film is a launch argument, so it has to exist before the browser starts and cannot be
// exchanged within a test. An empty CHROMIUM also becomes undefined, which leaves the choice of
// the browser to Playwright.
test.use({
  permissions: ['camera', 'geolocation'],
  geolocation: { latitude: 30.2741, longitude: 120.1551 },
  launchOptions: {
    executablePath: process.env.CHROMIUM || undefined,
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', `--use-file-for-fake-video-capture=${film}`],
  },
})

const area = '/pages/applicationCenter/formapplication'
test.describe.configure({ timeout: 60_000 })

/**
 * Here path is the label of the button that picks the kind of form, not an address. The address
 * itself goes into the open parameter, encoded so that its slashes, and elsewhere its own query,
 * stay one value.
 */
async function openForm(app: App, page: Page, url: string, path: string) {
  await app.start()
  await app.logIn('dispatcher')
  await page.goto(`${url}/?open=${encodeURIComponent(`${area}/formapplication`)}`)
  await app.top.getByRole('button', { name: path }).click()
}

/**
 * Without exact, the name would also match longer labels that contain these two characters.
 */
const send = (app: App) => app.top.getByRole('button', { name: '派单', exact: true }).click()
test('what is missing stands at its row, and a refused or lost dispatch keeps every entry', async ({ app, page, backend, context }) => {
  await openForm(app, page, backend.url, '工程单')
  await app.top.getByPlaceholder('请填写备注信息').fill('带梯子')
  await send(app)
  await expect(page.locator('.toast')).toHaveText('请选择主机')
  // An array asks for exactly these alerts in this order, while the toast above tells just the
  // first of the three.
  await expect(app.top.getByRole('alert')).toHaveText(['请选择主机', '请选择类型', '请选择工程人员'])
  for (const step of [host, choose('类型', '增装设备'), workers('工程人员', '王小军')]) await step(app, page)
  await expect(app.top.getByRole('alert')).toHaveCount(0)

  /** The button rests for a while after each tap. */
  const sendUntilTold = (text: string) => expect(async () => {
    // toPass runs the tap and the look again as a pair, so a tap that fell into the rest is
    // followed by a new one. The 900 ms keep a vain round short.
    await send(app)
    await expect(page.getByText(text)).toBeVisible({ timeout: 900 })
  }).toPass()
  await context.setOffline(true)
  await sendUntilTold('网络不给力，请稍后')
  await context.setOffline(false)
  backend.force('form_api_SendForm', { code: 500, msg: '派单服务繁忙' })
  await sendUntilTold('派单服务繁忙')
  await expect(app.top).toHaveAttribute('data-path', `${area}/formapplication`)

  // The app ends, and the form opens again without a network for its number.
  backend.force('form_api_findFormShowId', { drop: true })
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/formapplication`)}`)
  await app.top.getByRole('button', { name: '工程单' }).click()
  // goto loaded the app anew, so the entries can only come from what was kept outside the page,
  // and they have to appear although the request for the number fails.
  await expect(app.top.getByText('已恢复上次未提交的内容')).toBeVisible()
  await expect(app.top.getByPlaceholder('请填写备注信息')).toHaveValue('带梯子')
  await expect(page.getByText('加载中')).toHaveCount(0)
  // The answer is held for a second so that the step back below happens while the dispatch is
  // still under way.
  backend.force('form_api_SendForm', { delay: 1000 })
  await send(app)
  // Two calls are the one refused with 500 and this delayed one; the taps made offline did not get
  // as far as the backend.
  await expect.poll(() => backend.calls.filter(({ method }) => method === 'form_api_SendForm').length).toBe(2)
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', `${area}/project`)
  await expect(app.top).toHaveAttribute('data-path', `${area}/formapplication`)
  // The labels tapped above are stored as codes: 增装设备 as 3 and the chosen worker as '1004'.
  expect(backend.state.orders.at(-1)!.record).toMatchObject({ remark: '带梯子', epc_type: 3, epc_epcman: '1004' })
  // The request for a number was dropped when the form reopened, so one has to be fetched before
  // the dispatch goes out.
  expect(backend.calls.findLast(({ method }) => method === 'form_api_SendForm')!.params.formjson.epc_showid).not.toBe('')

  await app.top.getByRole('button', { name: '工程单' }).click()
  await expect(app.top.getByRole('button', { name: '选择主机' })).toBeVisible()
  await expect(app.top.getByPlaceholder('请填写备注信息')).toHaveValue('')
})

test('a dispatch without an answer is looked for by its number, and sent again only on the word of the user', async ({ app, page, backend }) => {
  const before = backend.state.orders.length
  // Read anew at each call. A dropped dispatch is recorded as well, so its number can be compared
  // with that of the second sending.
  const posts = () => backend.calls.filter(({ method }) => method === 'form_api_SendForm').map(({ params }) => params.formjson.epc_showid)
  // The clock has to be in place before the app loads, or the page would set its timers on the
  // real one.
  await page.clock.install()
  await openForm(app, page, backend.url, '工程单')
  for (const step of [host, choose('类型', '增装设备'), workers('工程人员', '王小军'), type('备注', '带梯子')]) await step(app, page)
  // It never reached the server.
  backend.force('form_api_SendForm', { drop: true })
  await send(app)
  await expect(app.top.getByRole('alert')).toContainText('结果尚未确认')
  // The doubt has to outlive the page: after the reload the form still tells of it, and sending
  // leads to a question instead of a second post.
  await page.reload()
  await app.top.getByRole('button', { name: '工程单' }).click()
  await expect(app.top.getByRole('alert')).toContainText('结果尚未确认')
  await send(app)
  const question = page.getByRole('alertdialog', { name: /上次提交的结果尚未确认/ })
  await expect(question).toBeVisible()
  expect(backend.state.orders).toHaveLength(before)
  // This time only the answer gets lost.
  backend.force('form_api_SendForm', { lost: true })
  await question.getByRole('button', { name: '重新提交' }).click()
  await expect(page.getByText('工单已派出')).toBeVisible()
  await page.clock.runFor(1100)
  await app.top.getByRole('button', { name: '工程单' }).click()
  await expect(app.top.getByRole('button', { name: '选择主机' })).toBeVisible()
  // The first sending was dropped and the second stored with its answer lost, so one order is
  // added. Both bear the same number, hence a set of size 1.
  expect(backend.state.orders).toHaveLength(before + 1)
  expect(new Set(posts()).size).toBe(1)
})

test('what is entered after a dispatch without an answer is an order of its own', async ({ app, page, backend }) => {
  // The constant before is declared on the next line; that works because the arrow reads it only
  // when it is called, at the end.
  const orders = () => backend.state.orders.slice(before).map(({ record }) => [record.remark, record.epc_type])
  const before = backend.state.orders.length
  await page.clock.install()
  await openForm(app, page, backend.url, '工程单')
  for (const step of [host, choose('类型', '增装设备'), workers('工程人员', '王小军'), type('备注', '甲')]) await step(app, page)
  backend.force('form_api_SendForm', { lost: true })
  // Three failed looks keep the first order in doubt long enough for another remark to be typed
  // over it.
  backend.force('form_api_getSendFormListByCondition', { drop: true, times: 3 })
  await send(app)
  await expect(app.top.getByRole('alert')).toContainText('结果尚未确认')
  await type('备注', '乙')(app, page)
  // In small steps, or the looks themselves would run out of time.
  await expect(async () => {
    await page.clock.runFor(4000)
    await expect(app.top.getByRole('alert')).toHaveCount(0, { timeout: 1000 })
  }).toPass()
  // Settling the first order takes its alert away but must leave the newer entry alone.
  await expect(app.top.getByPlaceholder('请填写备注信息')).toHaveValue('乙')

  // The next one is still on its way when another is sent.
  backend.force('form_api_SendForm', { drop: true })
  await send(app)
  await expect(app.top.getByRole('alert')).toContainText('结果尚未确认')
  await type('备注', '丙')(app, page)
  await rest(page)
  await send(app)
  await page.getByRole('alertdialog', { name: /上次提交的结果尚未确认/ }).getByRole('button', { name: '重新提交' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${area}/formapplication`)
  // 甲 was stored although its answer got lost, 乙 was dropped, and 丙 was sent after the question,
  // so two orders remain. The numbers below come to three, because the dropped 乙 had one of its
  // own.
  expect(orders()).toEqual([['甲', 3], ['丙', 3]])
  const numbers = backend.calls.filter(({ method }) => method === 'form_api_SendForm').map(({ params }) => params.formjson.epc_showid)
  expect(new Set(numbers).size).toBe(3)
})

test('an alarm event brings its host, time and description', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('dispatcher')
  const event = { userid: '20001', evtdatetime: '2024-03-05 09:07:33', evtmemo: '门磁报警 100%' }
  // The percent sign is encoded twice on its way: 100% becomes 100%25 in this query and 100%2525
  // in the address. Decoding once too often would meet a bare % and fail.
  const query = new URLSearchParams({ almevtInfo: JSON.stringify(event) })
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/dealwarnning?${query}`)}`)
  // The event's seconds are cut off: 09:07:33 is shown as 09:07.
  await expect(app.top.getByText('2024-03-05 09:07', { exact: true })).toBeVisible()
  await expect(app.top.getByPlaceholder('请输入报警描述')).toHaveValue('门磁报警 100%')
  await expect(app.top.getByRole('button', { name: '主机编号' })).toBeVisible()
})

test('a device is bound by its code, another by hand, and one is unbound', async ({ app, page, backend }) => {
  // filter builds a new array at each call, so had keeps the devices from before while later calls
  // see the present ones.
  const bound = () => backend.state.videoDevices.filter(({ userId }) => userId === '20001').map(({ devPlatid }) => devPlatid)
  const had = bound()
  await openForm(app, page, backend.url, '维修单')
  await expect(app.top.getByRole('button', { name: '选择主机' })).toBeVisible()
  await app.top.getByRole('button', { name: '设备' }).click()
  await expect(page.getByText('请先选择主机！')).toBeVisible()
  await host(app, page)
  await app.top.getByRole('button', { name: '设备' }).click()

  await app.top.getByRole('button', { name: '添加设备' }).click()
  await app.top.getByRole('button', { name: '扫码添加' }).click()
  await page.getByRole('button', { name: '同意使用' }).click()
  // Both ways of adding end in the same question. The long limit leaves the camera time to read
  // the code from the film.
  const agree = async (serial: string) => {
    await expect(page.getByText(`编号为${serial}的设备，与当前工单进行关联，是否确定？`)).toBeVisible({ timeout: 15_000 })
    await page.getByRole('button', { name: '确定' }).click()
    await expect(app.top.getByText(`设备ID：${serial}`)).toBeVisible()
  }
  await agree('J55501234')
  // The film says PT2N(1080P); the model is stored without the part in brackets.
  expect(backend.state.videoDevices.at(-1)).toMatchObject({ userId: '20001', devmodelName: 'PT2N' })

  await app.top.getByRole('button', { name: '添加设备' }).click()
  await app.top.getByRole('button', { name: '手动添加' }).click()
  await app.top.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请输入设备序列号')).toBeVisible()
  await app.top.getByPlaceholder('请填写设备序列号').fill('J55509999')
  await app.top.getByPlaceholder('请填写验证码').fill('QWERTY')
  await app.top.getByRole('button', { name: '提交' }).click()
  await agree('J55509999')

  await app.top.getByRole('button', { name: '删除设备J55501234' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByText('设备ID：J55501234')).toHaveCount(0)
  // The scanned device was added and removed again, so only the one entered by hand follows those
  // that were there before.
  expect(bound()).toEqual([...had, 'J55509999'])
})
