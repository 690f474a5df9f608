/*
 * Checks the lists of orders from two sides: what they ask of the backend and which rows they
 * show. Pages are opened by address after the login, and asked reads the parameters of the
 * recorded calls, mostly the latest. Several tests change a record behind the list or bend a
 * reply, then expect the rows to follow without a restart. Since rows change while being worked
 * on, tests remember a row by its heading or time before acting on it.
 */
import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { expect, test } from './app'

/**
 * locationPermission is the string '1' here, while the other walks store the number 1.
 */
const stored = { locationPermission1: true, locationPermission: '1' }
/**
 * The path is encoded as a whole, slashes included: xjform/xjform becomes
 * open=%2Fpages%2FapplicationCenter%2Fxjform%2Fxjform.
 */
const open = (page: Page, { url }: Backend, path: string) => page.goto(`${url}/?open=${encodeURIComponent(`/pages/applicationCenter/${path}`)}`)
/**
 * Oldest call first, so at(-1) gives the latest, or undefined when the method has not been called.
 */
const asked = ({ calls }: Backend, method: string) => calls.filter((call) => call.method === method).map(({ params }) => params as Record<string, unknown>)

test.use({ permissions: ['geolocation'], geolocation: { latitude: 30.25, longitude: 120.17 } })

test('filters and sorting change what is asked for and what is shown', async ({ app, backend, page }) => {
  await app.start({ stored })
  await app.logIn('patrol')
  await open(page, backend, 'repairform/repairform')
  const { top } = app
  const rows = top.getByRole('article')
  // A function rather than a value, so that expect.poll can look at the calls again on each try.
  const last = () => asked(backend, 'form_api_getFormListByCondition').at(-1)
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).click()

  await expect(rows).not.toHaveCount(0)
  expect(last()).toMatchObject({
    formtype: '3', formstate: '0', isWork: '0', start: '0', limit: '10', keyword: '', workspaceIds: ['501', '502'], starttime: '', expectStarttime: '', orderColumn: 'repairs_expecttime desc',
  })

  await tap('派单时间')
  await expect.poll(last).toMatchObject({ orderColumn: 'repairs_createtime desc' })
  await expect(rows).not.toHaveCount(0)
  const newestFirst = await top.locator('time').allTextContents()
  // toSorted returns a copy; sorting in place would change newestFirst too and the comparison
  // would hold for any order.
  expect(newestFirst).toEqual(newestFirst.toSorted().reverse())
  await tap('派单时间')
  // The second tap on the same column turns the order round. Here the check repeats until the new
  // rows are in.
  await expect(top.locator('time')).toHaveText(newestFirst.toReversed())

  await tap('筛选')
  await tap('上城工作区')
  await tap('确认')
  // The chosen area replaces the two that were asked for at first, rather than joining them.
  await expect.poll(last).toMatchObject({ workspaceIds: ['504'] })
  await tap('筛选')
  await tap('一小时内')
  await tap('确认')
  await expect.poll(last).toMatchObject({ starttime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/) })
  const { starttime, endtime } = last()!
  // 一小时内 must span exactly 60 × 60 × 1000 = 3,600,000 ms between its two ends.
  expect(Date.parse(String(endtime)) - Date.parse(String(starttime))).toBe(3_600_000)

  await top.getByPlaceholder('请输入搜索').fill('没有这一单')
  // Typing alone is not what sends the word; changing the tab asks anew and takes it along.
  await top.getByRole('tab', { name: '待我处理' }).click()
  await expect(top.getByText('没有符合筛选条件的内容')).toBeVisible()
  // The hour keeps the ends it got when it was confirmed. Were it worked out again for each
  // question, starttime and endtime would have moved on.
  expect(last()).toMatchObject({ keyword: '没有这一单', starttime, endtime })

  await tap('工作区')
  await expect(top.getByRole('tab', { name: '待接单' })).toBeVisible()
  // Changing to the work area starts over: no areas, no time span, and the sorting back at the
  // expected time.
  await expect.poll(last).toMatchObject({ isWork: '1', workspaceIds: [], starttime: '', orderColumn: 'repairs_expecttime desc' })
})

test('a late reply does not land on the tab chosen since, and later pages keep the question of the first', async ({ app, backend, page }) => {
  await app.start({ stored })
  await app.logIn('patrol')
  await open(page, backend, 'xjform/xjform')
  const { top } = app
  await expect(top.getByText('点击接单').first()).toBeVisible()
  // The word is typed but not sent. The next page must still be asked for with the empty keyword
  // of the first, or rows of two different questions would end up in one list. start counts pages,
  // not rows: the first is '0' and the second '1', with a limit of 10.
  await top.getByPlaceholder('请输入搜索').fill('没有这一单')
  await top.locator('.paged-list').evaluate((list) => list.scrollTo(0, list.scrollHeight))
  await expect.poll(() => asked(backend, 'form_api_getFormListByCondition').at(-1)).toMatchObject({ start: '1', keyword: '' })
  // Emptied again, so that the tab changes below do not pick the word up and come back without
  // rows.
  await top.getByPlaceholder('请输入搜索').fill('')

  // Just the question for 已完成 is held back by 900 ms; the one for 处理中, asked later, is answered
  // first.
  backend.force('form_api_getFormListByCondition', { delay: 900, times: 1 })
  // Set up before the click, so that the reply cannot slip by. The limit of 800 ms tells the
  // delayed reply from the quick ones.
  const slow = page.waitForResponse((response) => response.request().timing().responseStart > 800)
  await top.getByRole('tab', { name: '已完成' }).click()
  await expect.poll(() => asked(backend, 'form_api_getFormListByCondition').at(-1)).toMatchObject({ formstate: '2' })
  await top.getByRole('tab', { name: '处理中' }).click()
  await expect(top.getByText('点击处理').first()).toBeVisible()
  await slow
  // Checked again after the slow reply is in. The single 已完成 that remains is the label of the tab;
  // rows of the late reply would add to the count.
  await expect(top.getByText('点击处理').first()).toBeVisible()
  await expect(top.getByText('已完成')).toHaveCount(1)
})

test('a worker signs in from a row; a refused sign-in can be tried again', async ({ app, backend, page }) => {
  await app.start({ stored })
  await app.logIn('patrol')
  await open(page, backend, 'repairform/repairform')
  await app.top.getByRole('tab', { name: '处理中' }).click()
  const row = app.top.getByRole('article').filter({ hasText: '未签到' }).first()
  // Read before signing in: row is searched anew at each use and no longer matches once 未签到 has
  // gone from its text.
  const name = (await row.getByRole('heading').textContent())!
  await row.getByRole('button', { name: '签到' }).click()

  const card = page.getByRole('dialog', { name: '签到' })
  await expect(card.getByText(/您所处的位置离主机/)).toBeVisible()
  // Refused once. The card must stay open after it, so that the second click works without
  // choosing the row again.
  backend.force('form_api_signInForm', { code: 500, msg: '签到人数过多', times: 1 })
  await card.getByRole('button', { name: '签到' }).click()
  await expect(page.getByText('签到人数过多')).toBeVisible()
  await card.getByRole('button', { name: '签到' }).click()
  await expect(page.getByText('签到成功')).toBeVisible()
  await expect(card).toBeHidden()
  await expect(app.top.getByRole('article').filter({ hasText: name })).toContainText('重新签到')
  expect(asked(backend, 'form_api_signInForm').at(-1)).toMatchObject({ formType: '3', turnUp: '1', turnUpState: '1', gpsX: expect.any(Number) })
})

test('an accepted order leaves the list beneath', async ({ app, backend, page }) => {
  await app.start({ stored })
  await app.logIn('patrol')
  await open(page, backend, 'dealform/dealform')
  const rows = app.top.getByRole('article')
  await expect(rows).not.toHaveCount(0)
  // Taken after the first rows have appeared, because count does not wait and could otherwise
  // return 0.
  const count = await rows.count()
  await app.top.getByText('点击接单').first().click()
  await app.top.getByRole('button', { name: '接单', exact: true }).click()
  await expect(app.top.getByRole('button', { name: '暂存' })).toBeVisible()
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', /dealform\/dealform$/)
  // Going back must show one row fewer, without the list being reloaded by hand.
  await expect(rows).toHaveCount(count - 1)
})

test('a row follows its order: when an answer got lost, and when its page has read something newer', async ({ app, backend, page }) => {
  await page.clock.install()
  await app.start({ stored })
  await app.logIn('patrol')
  await open(page, backend, 'repairform/repairform')
  const { top } = app
  const rows = top.getByRole('article')
  await top.getByRole('tab', { name: '处理中' }).click()
  const row = rows.filter({ hasText: '未签到' }).first()
  // The time serves as the mark of the row, on screen and in backend.state, as the text 未签到 is
  // about to change.
  const time = (await row.locator('time').textContent())!
  await row.getByRole('button', { name: '签到' }).click()
  const card = page.getByRole('dialog', { name: '签到' })
  await expect(card.getByText(/您所处的位置离主机/)).toBeVisible()
  // The sign-in is carried out but its answer is lost. After the error the page must find the
  // result by itself, with no second click, once its clock has moved on.
  backend.force('form_api_signInForm', { lost: true })
  await card.getByRole('button', { name: '签到' }).click()
  await expect(page.getByText('服务器异常，稍后重试')).toBeVisible()
  await page.clock.runFor(1000)
  await expect(page.getByText('签到成功')).toBeVisible()
  await expect(card).toBeHidden()
  const signed = rows.filter({ hasText: time })
  await expect(signed).toContainText('重新签到')

  await signed.click()
  const { record } = backend.state.orders.find((order) => order.record.repairs_createtime === time)!
  await expect(top.getByRole('button', { name: '暂存' })).toBeVisible()
  await app.back()
  // Changed while the list is showing, which does not know of it yet. Opening the order reads the
  // new state, and on return the row must have left 处理中.
  record.repairs_formStat = 2
  await signed.click()
  await expect(top.getByRole('heading', { name: '处理详情' })).toBeVisible()
  await app.back()
  await expect(top.getByRole('tab', { name: '处理中' })).toBeVisible()
  await expect(signed).toHaveCount(0)

  // The server is slow: the order is accepted after its page has given up, and was left.
  await top.getByRole('tab', { name: '待我处理' }).click()
  const waiting = rows.first()
  const sent = (await waiting.locator('time').textContent())!
  await waiting.click()
  // This time the request itself is dropped, so the order stays unaccepted and its row must remain
  // after the return.
  backend.force('form_api_RecieveForm', { drop: true })
  await top.getByRole('button', { name: '接单', exact: true }).click()
  await expect(page.getByText('网络不给力，请稍后')).toBeVisible()
  await app.back()
  await expect(rows.filter({ hasText: sent })).toHaveCount(1)
  // Written by hand to play the server that accepts late. The page that asked is closed by now, so
  // the list has to notice it within the 5000 ms that the clock moves on.
  backend.state.orders.find((order) => order.record.repairs_createtime === sent)!.record.repairs_isusing = 1
  await page.clock.runFor(5000)
  await expect(rows.filter({ hasText: sent })).toHaveCount(0)
})

test('the dispatcher reminds a worker, with the kind of the row, also after a reset', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('dispatcher')
  await open(page, backend, 'formhistory/formhistory')
  const { top } = app
  await expect(top.getByText('业务单').first()).toBeVisible()
  const filter = () => top.getByRole('button', { name: '筛选' }).click()
  await filter()
  await page.getByRole('button', { name: '维修单' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(top.getByText('维修单').first()).toBeVisible()
  await filter()
  await page.getByRole('button', { name: '重置' }).click()
  // Goes back out of the filter without confirming. The reset may not take effect then, so 维修单
  // still shows; the second round confirms it.
  await app.back()
  await expect(top.getByText('维修单').first()).toBeVisible()
  await filter()
  await page.getByRole('button', { name: '重置' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(top.getByText('维修单')).toHaveCount(0)

  await top.getByRole('button', { name: '催单' }).first().click()
  await expect(page.getByText('催单成功')).toBeVisible()
  const { formtype, formid } = asked(backend, 'form_api_formRemind').at(-1)!
  // The reminder must carry the kind of its row. After the reset that is '0', which the lookup by
  // id confirms as 业务单; a kind left over from the filter would be '3'.
  expect(formtype).toBe('0')
  expect(backend.state.orders.find(({ id }) => id === formid)?.kind.name).toBe('业务单')

  // Accepted meanwhile.
  const reminders = top.getByRole('button', { name: '催单' })
  const count = await reminders.count()
  // Accepted behind the back of the list. The reminder is answered with a message, and the button
  // that no longer applies disappears.
  backend.state.orders.find(({ id }) => id === formid)!.record.bus_isusing = 1
  await reminders.first().click()
  await expect(page.getByText('工单已被接单')).toBeVisible()
  await expect(reminders).toHaveCount(count - 1)

  await top.getByRole('tab', { name: '已完成' }).click()
  await expect(top.getByText('业务单').first()).toBeVisible()
  await expect(top.getByRole('button', { name: '催单' })).toHaveCount(0)
})
