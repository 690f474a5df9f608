/*
 * Follows people who use the app without an account, through the pages under `browseMode`: what
 * they may see, how they come to a login after all, and what changes once they are signed in
 * there. The first tests begin with a fresh app and refuse the consent; the later ones log in
 * first or open the visitor pages by their address. What is sent to the server counts as much as
 * what is shown, so several expectations read `backend.calls`. The last test works on a controlled
 * clock, because the pages act after delays.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './app'
import { addPhoto, rest, type } from './orderSteps'

test.setTimeout(60_000)

const hint = '请登录后重试'
const visitorHome = '/pages/browseMode/index/index'

/**
 * Used for the question at the first start and again for the one in front of the login.
 */
const refuse = (page: Page) => page.getByRole('button', { name: '不同意,进入浏览模式' }).click()

test('who refused the consent looks around: everything is shown and asks for the login, nothing is asked of the server', async ({ app, page, backend }) => {
  await app.start({ fresh: true })
  const { top } = app
  await refuse(page)
  await expect(top).toHaveAttribute('data-path', visitorHome)
  const tiles = top.getByRole('navigation', { name: '快捷功能' }).getByRole('button')
  await expect(tiles).toHaveText(['业务工单', '维修工单', '派单应用', '报警历史', '视频应用', '回控应用', '设备管理', '报修', '联防圈', '更多'])
  await expect(top.getByText('暂无工作区，请到web端配置')).toBeVisible()

  const tab = (name: string) => top.getByRole('navigation', { name: '主导航' }).getByRole('button', { name }).click()
  // Waits first until the hint of the previous tap is gone. Without that the old one would satisfy
  // the expectation, and a tap that does nothing would pass.
  const tells = async (name: string, role: 'button' | 'switch' = 'button') => {
    await expect(page.getByText(hint)).toBeHidden()
    await top.getByRole(role, { name }).first().click()
    await expect(page.getByText(hint)).toBeVisible()
  }
  await tells('更多')
  await tab('电子地图')
  await tells('搜索附近')
  await tab('运营中心')
  await tells('辅料申请')
  await tab('应用中心')
  await tells('报警历史')
  await tab('个人中心')
  await tells('服务商信息')

  await top.getByRole('button', { name: '通用设置' }).click()
  await tells('开机自动接收报警', 'switch')
  // Unlike the switch before it, this one works without a login. Leaving the page and coming back
  // shows that the change was kept on the phone.
  const messages = top.getByRole('switch', { name: '消息通知推送' })
  await messages.click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await app.back()
  await top.getByRole('button', { name: '通用设置' }).click()
  await expect(messages).toBeChecked()
  // Repeated calls are folded into one name. Over the whole round through all tabs, this is the
  // one method that may have been asked for.
  expect([...new Set(backend.calls.map(({ method }) => method))]).toEqual(['sceneconfig_api_getnotloggedinfo'])
})

for (const os of ['android', 'ios'] as const) {
  test(`a visitor on ${os} agrees after all and signs in`, async ({ app, page }) => {
    await app.start({ fresh: true, os })
    const { top } = app
    await refuse(page)
    await top.getByRole('button', { name: '个人中心' }).click()
    await top.getByRole('button', { name: '点击登录' }).click()
    // Refusing once more leads back to the page of the visitor, not to the login. The next tap
    // must put the question again.
    await refuse(page)
    await expect(top).toHaveAttribute('data-path', '/pages/browseMode/mine/mine')
    await top.getByRole('button', { name: '点击登录' }).click()
    await page.getByRole('button', { name: '同意并使用' }).click()
    await expect(top).toHaveAttribute('data-path', '/pages/index/guide')
    // On Android one more notice stands before the guide; on iOS there is none to confirm.
    if (os === 'android') await page.getByRole('button', { name: '确定' }).click()
    await top.getByRole('button', { name: '跳过' }).click()
    await app.logIn('customer')
    await expect(top).toHaveAttribute('data-path', '/pages/index/index')
  })
}

test('an account that signed in from there has its cards at once, staff their tabs; leaving ends at the guide', async ({ app, page, backend }) => {
  // Enters the login through the visitor pages by address, so the sign-in must end at the visitor
  // home and not at the usual one. It starts the app anew each time and serves two accounts in
  // turn.
  const signIn = async (name: string) => {
    await app.start()
    await page.goto(`${backend.url}/?open=/pages/browseMode/login/login`)
    await app.logIn(name)
    await expect(app.top).toHaveAttribute('data-path', visitorHome)
  }
  await signIn('manager')
  await expect(app.top.getByText('武林工作区')).toBeVisible()
  await expect(app.top.getByRole('navigation', { name: '主导航' }).locator('[aria-current]')).toHaveText('首页')
  await app.top.getByRole('button', { name: '应用中心' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/applicationCenter/applicationCenter')

  await signIn('customer')
  await expect(app.top.getByRole('button', { name: '点击回控' })).toBeEnabled()
  // The sign-in names no phone; the home does.
  const phone = await app.stored('phone:pushId')
  // The home reports the phone some time after it is shown, so the state is asked repeatedly. The
  // map keeps the order of insertion, which makes the last value the newest login.
  await expect.poll(() => [...backend.state.logins.values()].at(-1)!.pushId).toBe(phone)
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByRole('button', { name: '退出浏览模式' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/browseMode/index/guide')
  expect(await app.stored('mode')).toBe('-1')
  // Going back from the guide must stay there; the pages of the account that has left may not come
  // up again.
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', '/pages/browseMode/index/guide')
})

test.describe('orders, with a stored account', () => {
  // Signing in at the site needs a position and the picture needs the camera. Both are granted, so
  // no question of the browser stops the walk.
  test.use({ permissions: ['geolocation', 'camera'], geolocation: { latitude: 30.2741, longitude: 120.1551 } })
  const agreed = { locationPermission: 1, storagePermission2: true, storagePermission: 1 }

  test('an inspection is accepted, signed in to and finished; the list then stands where it has gone', async ({ app, backend, page }) => {
    // Has to come before the app starts, so that its timers are set on this clock and `runFor` can
    // move them later.
    await page.clock.install()
    await app.start({ stored: agreed })
    await app.logIn('patrol')
    // Looks for an inspection that is still free to accept and meant for the role 1004. The
    // conditions spare the test a fixed number, and the kept `id` is compared with the submission
    // at the end.
    const { id, record } = backend.state.orders.find(({ kind, record: own }) => kind.formtype === '4'
      && own.xj_isusing === 0 && own.xj_formStat === 0 && own.xj_currentrole === '1004')!
    await page.goto(`${backend.url}/?open=/pages/browseMode/order/xjform/xjform`)
    const { top } = app
    // The search by its number leaves one row, so the button found next belongs to this order and
    // no other.
    await top.getByPlaceholder('请输入搜索').fill(record.xj_showid)
    await top.getByPlaceholder('请输入搜索').press('Enter')
    const row = top.getByRole('button', { name: '点击接单' })
    await expect(row).toHaveCount(1)
    await row.click()
    await expect(top).toHaveAttribute('data-path', '/pages/browseMode/order/xjform/xjDetails')
    await top.getByRole('button', { name: '接单' }).click()

    await top.getByRole('radio', { name: '是' }).click()
    const signIn = async () => {
      await top.getByRole('button', { name: '现场签到' }).click()
      await page.getByRole('dialog').getByRole('button', { name: '签到' }).click()
    }
    // Refuses the first sign-in. The dialog must be usable again afterwards, since `signIn` goes
    // the same way a second time.
    backend.force('form_api_signInForm', { code: 500, msg: '签到人数过多' })
    await signIn()
    await expect(page.getByText('签到人数过多')).toBeVisible()
    await signIn()
    // Both wordings are accepted, because the test is about being signed in, not about the
    // distance to the site.
    await expect(top.getByText(/^(已|异常)签到$/)).toBeVisible()
    await type('处理结果', '一切正常')(app, page)
    await addPhoto(app, page)
    await rest(page)
    // Marks where the list of calls stands, so that `since` leaves out the searches made earlier
    // in the test.
    const before = backend.calls.length
    await top.getByRole('button', { name: '处理结束' }).click()
    await expect(page.getByText('处理成功')).toBeVisible()
    // The page moves on to the list a while after the message. The clock is pushed past that
    // moment instead of waiting for it.
    await page.clock.runFor(1100)
    await expect(top).toHaveAttribute('data-path', '/pages/browseMode/order/xjform/xjform')
    await expect(top.getByRole('tab', { name: '已完成' })).toHaveAttribute('aria-selected', 'true')
    await expect(top.getByText('已完成').last()).toBeVisible()
    // Gives late timers the chance to fire before the calls are counted. A second loading of the
    // list would show now.
    await page.clock.runFor(3000)
    const since = (name: string) => backend.calls.slice(before).filter(({ method }) => method === name).map(({ params }) => params)
    // The arrays hold one element each and must agree in length: one submission, and one request
    // for the list of finished orders.
    expect(since('form_api_submitForm')).toMatchObject([{ formid: id, formtype: '4', subtype: '0', isover: '1', operate: '1' }])
    expect(since('form_api_getFormListByCondition')).toMatchObject([{ formstate: '2', isWork: '0', workspaceIds: [] }])
  })
})
