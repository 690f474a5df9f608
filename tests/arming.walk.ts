/*
 * Walks through arming and disarming from the home card, the dial of a single host and the list of
 * several. Commands go through the app, while `setArm`, `state.arming`, `force` and `push` change
 * what the back-end knows, how soon a command is done and how it answers. Walks that wait for the
 * app's repeated looks install the page's clock first and then move it on in steps. The helpers
 * for several hosts prepare storage and back-end together, as the home card chooses its page by
 * what is stored.
 */
import type { Page } from '@playwright/test'
import { setArm } from '../backend/areas/arming'
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'

// Looks at a host lie three seconds apart.
test.describe.configure({ timeout: 60_000 })

/**
 * Both belong to the customer. The walks count on `shop` being armed at the start and `store`
 * being disarmed.
 */
const [shop, store] = ['40001', '40002']

/**
 * The keypad closes by itself after the sixth digit, so there is no button to confirm. Waiting
 * until it is hidden keeps the next tap from meeting the dialog. The default code is the one the
 * hosts accept at first; the walks use 111111 as a wrong one.
 */
async function type(page: Page, code = '123456') {
  const keypad = page.getByRole('dialog', { name: '请输入设备验证码' })
  for (const digit of code) await keypad.getByRole('button', { name: digit, exact: true }).click()
  await expect(keypad).toBeHidden()
}

/**
 * The locator is looked up anew at each use, so it follows the page that is on top at that moment.
 */
const dial = (app: App) => app.top.getByRole('button', { name: /点击刷新$/ }).first()

/** Lets the app's clock jump from look to look until the text is there. */
const waitOut = (page: Page, app: App, text: string) => expect(async () => {
  // Each round moves the page's clock by three seconds and then grants 300 ms of real time for the
  // answer to arrive and be drawn. The limit of 20 seconds is real time too, so many more seconds
  // can pass for the app.
  await page.clock.runFor(3000)
  await expect(app.top).toContainText(text, { timeout: 300 })
}).toPass({ intervals: [50], timeout: 20_000 })

test('from the home card one host is disarmed and armed again, and the card tells it', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  await expect(app.top).toContainText('已布防')
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(dial(app)).toContainText('已布防')

  await app.top.getByRole('button', { name: '点击撤防' }).click()
  await type(page)
  await expect(dial(app)).toContainText('正在撤防')
  await expect(app.top.getByRole('button', { name: '点击撤防' })).toBeDisabled()
  await waitOut(page, app, '已撤防')
  await app.back()
  await expect(app.top).toContainText('已撤防')

  await app.top.getByRole('button', { name: '点击回控' }).click()
  await app.top.getByRole('button', { name: '点击布防' }).click()
  await type(page)
  await waitOut(page, app, '已布防')
  // The whole list is compared, so it also shows that each typed code sent one command only: 0 for
  // disarming, then 1 for arming.
  expect(backend.calls.filter(({ method }) => method === 'user_api_setArmStatus').map(({ params }) => [params.idtype, params.id, params.armstatus])).toEqual([['2', shop, 0], ['2', shop, 1]])
})

test('a forgotten control code is refused, set anew by message, and then taken', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  // Encoding keeps the inner query within `open`: `?dev_id=40002` becomes `%3Fdev_id%3D40002`.
  // Unlike `app.start`, a plain `goto` leaves the storage alone, so the login lasts.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`/pages/index/defence?dev_id=${store}`)}`)
  await app.top.getByRole('button', { name: '点击布防' }).click()
  await type(page, '111111')
  await expect(app.top).toContainText('未布防：回控码错误')
  await expect(dial(app)).toContainText('已撤防')

  await app.top.getByRole('button', { name: '忘记回控码？' }).click()
  await expect(app.top).toContainText(/1[3-9]\d{9}/)
  await app.top.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByText('验证码发送成功，请注意查收')).toBeVisible()
  // The code is taken from the back-end's state, where the request just made has put it.
  const [sent] = backend.state.codes.values()
  await app.top.getByPlaceholder('请输入验证码').fill(sent!.code)
  // Five digits are refused at the submit. The message code stays in its field and must still be
  // good for the second submit, so the refusal may not use it up.
  await app.top.getByPlaceholder('请输入6位新回控码').fill('24681')
  await app.top.getByPlaceholder('请确认回控码').fill('24681')
  await app.top.getByRole('button', { name: '提交' }).click()
  await expect(app.top.getByText('请输入6位数字的回控码')).toBeVisible()
  await app.top.getByPlaceholder('请输入6位新回控码').fill('246810')
  await app.top.getByPlaceholder('请确认回控码').fill('246810')
  await app.top.getByRole('button', { name: '提交' }).click()

  await app.top.getByRole('button', { name: '点击布防' }).click()
  // The arming begins only if the back-end has taken over the new code.
  await type(page, '246810')
  await expect(dial(app)).toContainText('正在布防')
})

test('a host that does not answer, a network that goes half way, an app that is closed: the state shown is true', async ({ app, backend, page, context }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  const address = `${backend.url}/?open=${encodeURIComponent(`/pages/index/defence?dev_id=${store}`)}`
  await page.goto(address)
  const arm = async () => {
    await app.top.getByRole('button', { name: '点击布防' }).click()
    await type(page)
    await expect(dial(app)).toContainText('正在布防')
  }
  // With endless reads the command is never done by being looked at, so the app has to give up by
  // itself and say that arming failed.
  backend.state.arming.reads = Infinity
  await arm()
  await waitOut(page, app, '布防失败,请重试')

  backend.state.arming.reads = 1
  // The late answer leaves time to cut the connection while the command is still open on the
  // phone.
  backend.force('user_api_setArmStatus', { delay: 500 })
  await arm()
  await expect.poll(() => backend.state.arming.underWay.size).toBe(1)
  await context.setOffline(true)
  // Without a connection the app may claim neither success nor failure: the message says that no
  // result came, and the dial shows the state as unknown. Once the network is back, the dial must
  // find out that the host was armed after all.
  await waitOut(page, app, '没有收到结果')
  await expect(dial(app)).toContainText('未知')
  await context.setOffline(false)
  await expect(dial(app)).toContainText('已布防')

  // Three reads keep the disarming unfinished while the page is loaded again.
  backend.state.arming.reads = 3
  await app.top.getByRole('button', { name: '点击撤防' }).click()
  await type(page)
  await expect.poll(() => backend.state.arming.underWay.size).toBe(1)
  // Loading the address anew drops all that the app held in memory. The dial must still show the
  // disarming as under way and follow it to its end.
  await page.goto(address)
  await expect(dial(app)).toContainText('正在撤防')
  await waitOut(page, app, '已撤防')

  // The home card sees through what was begun for its host.
  await page.goto(`${backend.url}/?open=/pages/index/index`)
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await app.top.getByRole('button', { name: '点击撤防' }).click()
  await type(page)
  // `reads` is still 3 from above, so the command is unfinished when the dial is left.
  await expect.poll(() => backend.state.arming.underWay.size).toBe(1)
  await app.back()
  await expect(app.top).toContainText('正在撤防')
  await waitOut(page, app, '已撤防')
})

test('several hosts are chosen once and armed together, and the one that refuses says why', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/defence')
  await app.top.getByRole('button', { name: '更多' }).click()
  await app.top.getByRole('radio', { name: '多设备回控' }).click()
  await app.top.getByRole('button', { name: '确认' }).click()
  // Confirming without a chosen host is refused, and the page stays open for the choice.
  await expect(page.getByText('请至少选择一个设备')).toBeVisible()
  await app.top.getByRole('button', { name: /请选择回控设备/ }).click()
  await page.getByRole('checkbox', { name: '全选' }).click()
  await page.getByRole('dialog').getByRole('button', { name: /确认/ }).click()

  // Looked at again, and searched, all are still chosen.
  await app.top.getByRole('button', { name: '已选择（4）' }).click()
  await page.getByRole('dialog').getByRole('searchbox').fill('仓库')
  await page.getByRole('dialog').getByRole('searchbox').press('Enter')
  // The search leaves two chosen rows in sight, but the button still counts four: a search narrows
  // what is shown, not what is chosen.
  await expect(page.getByRole('dialog').getByRole('checkbox', { checked: true })).toHaveCount(2)
  await page.getByRole('dialog').getByRole('button', { name: '确认（4）' }).click()
  await expect(app.top.getByRole('button', { name: '已选择（4）' })).toBeVisible()
  await app.top.getByRole('button', { name: '确认' }).click()

  await app.top.getByRole('button', { name: '一键布防' }).click()
  // The code typed next no longer fits `store`. That refusal ends the run, so two more hosts get
  // no command: 1 refused and 2 not sent make the 3 in the message.
  backend.state.arming.codes.set(store, 'another')
  await type(page)
  await waitOut(page, app, '3台设备未能布防')
  const rows = app.top.getByRole('listitem')
  await expect(rows.filter({ hasText: '未布防：指令未发出' })).toHaveCount(2)
  // A tap takes the refusing host out of the choice. The next run then covers just the two without
  // a command, and with the host that was armed already three rows end up armed.
  await rows.filter({ hasText: '未布防：回控码错误' }).click()
  await app.top.getByRole('button', { name: '一键布防' }).click()
  await type(page)
  await waitOut(page, app, '2台设备已全部布防')
  await expect(rows.filter({ hasText: '已布防' })).toHaveCount(3)

  // From now on the home card opens them together, with their present states.
  await app.back()
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/multipleDefense')
  await expect(rows.filter({ hasText: '已布防' })).toHaveCount(3)

  // Until the user goes back to one at a time.
  await app.top.getByRole('button', { name: '更多' }).click()
  await app.top.getByRole('radio', { name: '单设备回控' }).click()
  await app.top.getByRole('button', { name: '确认' }).click()
  await expect(dial(app)).toBeVisible()
  await app.back()
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/defence')
})

/** Three hosts of the customer, disarmed and remembered as armed together. */
async function openSeveral(app: App, backend: Backend, page: Page) {
  // The account 1001 is the customer's. The order of these three is also the order of the rows and
  // of the returned hosts.
  const hosts = backend.state.hosts.filter(({ accId }) => accId === '1001').slice(0, 3)
  const devChoose = JSON.stringify(hosts.map(({ devId, userName }) => ({ dev_id: devId, dev_name: userName, dev_platid: '1', dev_arm: 0 })))
  await page.evaluate((chosen) => {
    // `devChoose` is JSON text already and is encoded once more, because storage holds each value
    // as JSON; parsing the entry once gives the text back.
    localStorage.setItem('devChoose', JSON.stringify(chosen))
    // This entry makes the home card open the list of several hosts. A walk below removes it to
    // get the single dial instead.
    localStorage.setItem('multipleDev', JSON.stringify('多设置回控的记忆'))
  }, devChoose)
  // `setArm` changes the back-end directly, so it adds nothing to the commands that the walks
  // count.
  for (const { devId } of hosts) setArm(backend.state, devId, false, '店长')
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(app.top.getByRole('listitem').filter({ hasText: '已撤防' })).toHaveCount(3)
  return hosts
}
/**
 * Pairs of host and wanted state in the order of arrival, such as ['40001', 1]. They cover the
 * whole walk, including commands that were refused or not yet answered.
 */
const commands = (backend: Backend) => backend.calls.filter(({ method }) => method === 'user_api_setArmStatus').map(({ params }) => [params.id, params.armstatus])

test('several hosts are armed to the last one, whatever is opened meanwhile, but for the one that is disarmed again', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  const [first, second, third] = (await openSeveral(app, backend, page)).map(({ devId }) => devId)
  const { arming } = backend.state
  // No host may finish yet, or the numbers of hosts left, checked below, would change under way.
  arming.reads = Infinity
  await app.top.getByRole('button', { name: '一键布防' }).click()
  await type(page)
  await page.clock.runFor(3000)
  await expect.poll(() => commands(backend).length).toBe(1)

  await app.top.getByRole('button', { name: '更多' }).click()
  // Confirming the unchanged choice opens the list again while the run goes on, and all three
  // hosts must still be counted.
  await app.top.getByRole('button', { name: '确认' }).click()
  await expect(app.top).toContainText('正在布防，还有3台设备')
  // All hosts are chosen at this point, so this tap clears the choice and the next one picks the
  // second host alone. Disarming it takes it out of the arming run, which leaves 1 to disarm and 2
  // to arm.
  await app.top.getByRole('checkbox', { name: '全选' }).click()
  await app.top.getByRole('listitem').nth(1).getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '一键撤防' }).click()
  await type(page)
  await expect(app.top).toContainText('正在撤防，还有1台设备；正在布防，还有2台设备')
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
  await expect(app.top).toContainText('正在布防')
  // Seen under way on any machine, they may now do it.
  arming.reads = 1
  // A command that is under way has a `reads` of its own, so the new default above would not reach
  // it and it would stay endless.
  for (const command of arming.underWay.values()) command.reads = 1
  await expect(async () => {
    // The clock moves by one second a round here, as a message that goes away by a timer runs on
    // this clock too and a longer jump could pass over it.
    await page.clock.runFor(1000)
    await expect(page.getByText('2台设备已全部布防')).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [50], timeout: 30_000 })
  await expect(app.top).toContainText('已布防')
  // The second may have got the first command before it left the run.
  const sent = new Map(commands(backend).map(([id, on]) => [id, on]))
  // A map keeps the last pair for each id: if the second host was sent 1 and then 0, it counts as
  // 0. The earlier command is thus allowed, but the last word must be to disarm.
  expect(Object.fromEntries(sent)).toEqual({ [first!]: 1, [third!]: 1, [second!]: 0 })
})

test('the end of a run tells how the hosts are then, and a mistyped code changes nothing', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  const hosts = await openSeveral(app, backend, page)
  backend.state.arming.reads = Infinity
  await app.top.getByRole('button', { name: '一键布防' }).click()
  await type(page)
  await expect(async () => {
    await page.clock.runFor(3000)
    // All three commands must be out before the list is left, though none of them can finish.
    expect(commands(backend)).toHaveLength(3)
  }).toPass({ intervals: [300] })

  await app.back()
  // Without this entry the card opens the dial of one host, while the run for all three goes on in
  // the background.
  await page.evaluate(() => localStorage.removeItem('multipleDev'))
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await app.top.getByRole('button', { name: '点击撤防' }).click()
  // The refused code must leave the arming of this host in the run; the dial and the card go on
  // showing it as under way.
  await type(page, '111111')
  await expect(app.top).toContainText('未撤防：回控码错误')
  await expect(dial(app)).toContainText('正在布防')
  await app.back()
  await expect(app.top).toContainText('正在布防')

  // The hosts' states are set by hand, since endless reads would never bring the commands to an
  // end.
  for (const { devId } of hosts) setArm(backend.state, devId, true, '店长')
  await waitOut(page, app, '已布防')
  // The app must have seen this host armed before it is disarmed again, hence the wait above. The
  // closing message tells the present state, not the one reached in between: 3 hosts less this one
  // gives 2 armed.
  setArm(backend.state, hosts[0]!.devId, false, '店长')
  await expect(async () => {
    await page.clock.runFor(1000)
    await expect(page.getByText(`2台设备已布防，${hosts[0]!.userName}目前已撤防`)).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [50], timeout: 30_000 })
  await expect(app.top).toContainText('已撤防')
})

test('logging out while hosts are being armed says what is left, and so does the next start after the app was closed', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  const [first] = await openSeveral(app, backend, page)
  // The others wait for the first.
  backend.force('user_api_setArmStatus', { delay: 9000 })
  await app.top.getByRole('button', { name: '一键布防' }).click()
  await type(page)
  await page.clock.runFor(3000)
  // The back-end has noted the command, but its answer is held back, so all three hosts still
  // count as unfinished at the logout.
  await expect.poll(() => commands(backend).length).toBe(1)
  await app.back()
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('陈').click()
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('正在布防，还有3台设备没有完成')
  // It has got its command, and done it.
  setArm(backend.state, first!.devId, true, '店长')
  // The warning is left unanswered and the page loaded anew, as if the app had been closed. What
  // was left of the run can now be known from storage only.
  await page.reload()
  const told = page.getByRole('alertdialog', { name: '布防未完成' })
  await expect(told).toContainText('指令未发出')
  // The first host is found to be armed, so its result is not in doubt; only the two without a
  // command are reported.
  await expect(told).not.toContainText('结果未确认')
  await told.getByRole('button', { name: '知道了' }).click()
  await page.reload()
  // Waiting for the home card first matters: the message would also be hidden while the app is
  // still loading, and the next check would pass too early.
  await expect(app.top.getByRole('button', { name: '点击回控' })).toBeEnabled()
  await expect(told).toBeHidden()
  // Neither start may send the remaining commands later on.
  expect(commands(backend)).toHaveLength(1)
})

test('the list and the detail of a host follow what the arming page has read and done, also when it was left early', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('manager')
  await page.goto(`${backend.url}/?open=/pages/applicationCenter/user/user`)
  // The host must be armed at the start, as the row and the detail are first expected to say so.
  const host = backend.state.hosts.find(({ userArm, openState }) => userArm === 1 && openState === '0')!
  await app.top.getByRole('searchbox').fill(host.userName)
  await app.top.getByRole('searchbox').press('Enter')
  const row = app.top.getByRole('button', { name: host.userName }).first()
  // The match is exact because the button 布撤防 contains 撤防 and would be found as well.
  const badge = (text: string) => app.top.getByText(text, { exact: true })
  await expect(row).toContainText('布防')
  await row.click()
  await expect(badge('布防')).toBeVisible()

  // Somebody on site disarms it; only the arming page asks.
  setArm(backend.state, host.devId, false, '店长')
  const openArming = () => app.top.getByRole('button', { name: '布撤防', exact: true }).click()
  await openArming()
  await expect(dial(app)).toContainText('已撤防')
  await app.back()
  await expect(badge('撤防')).toBeVisible()

  await openArming()
  await app.top.getByRole('button', { name: '点击布防' }).click()
  await type(page)
  // The page is left as soon as the command has arrived, so the result has to reach the detail
  // without the dial.
  await expect.poll(() => commands(backend).length).toBe(1)
  await app.back()
  await expect(async () => {
    await page.clock.runFor(1000)
    await expect(page.getByText(`${host.userName}已布防`)).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [50], timeout: 20_000 })
  await expect(badge('布防')).toBeVisible()
  // Should the list ask again, it gets no answer; the row must show the state from what the app
  // already holds.
  backend.force('user_api_fuzzySearchUserBySortByDistance', { drop: true })
  await app.back()
  await expect(row).toContainText('布防')
})

test('what another phone has done shows without a touch, and a state that can\'t be read is unknown', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  await expect(app.top).toContainText('已布防')
  // Only the event is sent and the page stays visible throughout, which the app must take as a
  // return and ask again.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  setArm(backend.state, shop, false, '店长')
  await comeBack()
  await expect(app.top).toContainText('已撤防')
  setArm(backend.state, shop, true, '店长')
  await waitOut(page, app, '已布防')
  setArm(backend.state, shop, false, '店长')
  // The reminder names the host in `formId`, and the card must follow it.
  backend.push('customer', { msgType: '9', username: '门店', alarmdescribe: '尚未布防', formId: shop })
  await expect(app.top).toContainText('已撤防')
  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(dial(app)).toContainText('已撤防')
  setArm(backend.state, shop, true, '店长')
  await waitOut(page, app, '已布防')

  const devChoose = JSON.stringify([{ dev_id: shop, dev_name: '门店', dev_platid: '1', dev_arm: 0 }])
  backend.force('user_api_getDevToMultiControl', { code: 500, msg: '系统繁忙' })
  backend.force('user_api_getArmStatus', { code: 500, msg: '系统繁忙', times: 20 })
  // The list is encoded for the inner address and again for the outer one, so a quote becomes
  // `%22` and then `%2522`. Each reader removes one layer.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`/pages/index/multipleDefense?toType=1&devChoose=${encodeURIComponent(devChoose)}`)}`)
  // The address says `dev_arm: 0` although the host is armed. As no question is answered, the row
  // must say unknown rather than repeat that figure.
  await expect(app.top.getByRole('listitem')).toContainText('未知')
  await app.top.getByRole('button', { name: '刷新' }).click()
  await expect(app.top.getByRole('listitem')).toContainText('已布防')
  // A reminder says it, though nobody can ask.
  backend.push('customer', { msgType: '9', username: '门店', alarmdescribe: '尚未布防', formId: shop })
  await expect(app.top.getByRole('listitem')).toContainText('已撤防')
})

test('back after a while, the old state is neither shown nor called unknown until its question got no answer', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start()
  await app.logIn('customer')
  await expect(app.top).toContainText('已布防')
  const away = (hidden: boolean) => page.evaluate((is) => {
    // The own property hides the one that the document inherits. It must be configurable, or the
    // second call, with another value, would throw.
    Object.defineProperty(document, 'hidden', { value: is, configurable: true })
    Object.defineProperty(document, 'visibilityState', { value: is ? 'hidden' : 'visible', configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)
  async function comeBack() {
    await away(true)
    // `fastForward` jumps the whole minute and fires each due timer at most once, unlike `runFor`,
    // which would play through all the looks in between.
    await page.clock.fastForward(60_000)
    await away(false)
  }
  const state = /已布防|已撤防|未知/

  backend.force('user_api_getArmStatus', { delay: 1500 })
  await comeBack()
  // While the answer is held back, neither the old state nor unknown may be shown, yet the button
  // stays usable.
  await expect(app.top).not.toContainText(state)
  await expect(app.top.getByRole('button', { name: '点击回控' })).toBeEnabled()
  await expect(app.top).toContainText('已布防')

  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(dial(app)).toContainText('已布防')
  backend.force('user_api_getArmStatus', { delay: 1500 })
  // The forced answers are used in turn: the first return gets a late but good one, the second
  // only dropped ones. So the dial goes from loading to armed, and after the second return to
  // unknown.
  backend.force('user_api_getArmStatus', { drop: true, times: 9 })
  await comeBack()
  await expect(dial(app)).toContainText('加载中')
  await expect(dial(app)).toContainText('已布防')
  await comeBack()
  await expect(dial(app)).toContainText('未知')
})
