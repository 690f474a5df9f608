/*
 * Walks through login and logout, and through what may or may not pass from one account to the
 * next: tabs, notices, consents and stored data. backend.force bends single answers, while
 * page.route holds back a request or a reply until the account has changed. The screen alone does
 * not prove that a login has ended, so several walks also look at stored keys such as accesstoken
 * and userData.
 */
import type { Route } from '@playwright/test'
import { expect, test } from './app'

const customer = ['首页', '联防圈', '应用中心', '个人中心']
/**
 * Differs from the customer's tabs in the second place; the manager has five and is written out
 * below.
 */
const staff = ['首页', '电子地图', '应用中心', '个人中心']

for (const [name, tabs] of [
  ['customer', customer],
  ['office', customer],
  ['manager', ['首页', '电子地图', '运营中心', '应用中心', '个人中心']],
  ['dispatcher', staff],
  ['owner', staff],
] as const) {
  test(`${name} signs in and sees the tabs of the account`, async ({ app }) => {
    await app.start()
    await app.logIn(name)
    // Given a list, toHaveText compares number and order as well, so a tab too many fails too.
    await expect(app.top.getByRole('navigation', { name: '主导航' }).getByRole('button')).toHaveText(tabs)
  })
}

test('the login tells what is missing or wrong, and keeps what was typed', async ({ app, page, backend }) => {
  // The stored name fills in the account, so the password is the one thing missing.
  await app.start({ stored: { accessName: 'customer' } })
  const { top } = app
  const logIn = top.getByRole('button', { name: '点击登录' })
  await logIn.click()
  await expect(page.getByText('请先同意用户服务协议')).toBeVisible()
  await top.getByRole('checkbox').click()
  await logIn.click()
  await expect(top.getByText('密码不能为空')).toBeVisible()
  await expect(top.getByText('账号不能为空')).toBeHidden()
  // Consent and empty fields are checked on the phone, before any request goes out.
  expect(backend.calls).toHaveLength(0)
  await top.getByPlaceholder('请输入密码').fill('wrong')
  await expect(top.getByText('密码不能为空')).toBeHidden()
  await logIn.click()
  await expect(page.getByText('账号或密码错误')).toBeVisible()
  // Two different texts, because the first message may still be on the screen; the second proves
  // that a new answer was shown.
  for (const msg of ['账号已停用', '账号仍然停用']) {
    backend.force('account_api_login', { code: 1003, msg })
    await logIn.click()
    await expect(page.getByText(msg)).toBeVisible()
  }
  await expect(top.getByPlaceholder('请输入账号')).toHaveValue('customer')
  expect(await app.stored('userData')).toBeNull()
  // The quotes look for the password as a whole value, so the word inside a longer text would not
  // count.
  expect(JSON.stringify(backend.calls)).not.toContain('"wrong"')
})

test('a login without network tells so, and the next try works', async ({ app, page, context, backend }) => {
  await app.start()
  const { top } = app
  await top.getByPlaceholder('请输入账号').fill('patrol')
  await top.getByPlaceholder('请输入密码').fill('123456a')
  await top.getByRole('checkbox').click()
  // Cut off after the form is filled in, so that the entries are still there when the network
  // returns and the button is all that is pressed again.
  await context.setOffline(true)
  await top.getByRole('button', { name: '点击登录' }).click()
  await expect(page.getByText('网络不给力，请稍后')).toBeVisible()
  expect(backend.calls).toHaveLength(0)
  await context.setOffline(false)
  await top.getByRole('button', { name: '点击登录' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/index/index')
})

test('an expired login leads once to the login screen, with the last name filled in', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('customer')
  await expect(page.getByText('登录成功')).toBeHidden()
  await app.top.getByRole('button', { name: '个人中心' }).click()
  // Several requests in a row are told that the login has expired, and together they may lead to
  // the login screen once.
  backend.force('any', { code: 1003, times: 5 })
  await app.top.getByText('陈').click()
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // A locator that finds two elements fails here, so this also rules out two messages at the same
  // time.
  await expect(page.getByText('认证失败，请重新登录！')).toBeVisible()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
  await expect(app.top.getByPlaceholder('请输入账号')).toHaveValue('customer')
  await expect(page.getByRole('alertdialog')).toBeHidden()
  expect(await app.stored('accesstoken')).toBeNull()
})

test('a late reply to the last login leaves the new one alone', async ({ app, page }) => {
  await app.start()
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '个人中心' }).click()
  const held: Route[] = []
  await page.route('**/check.do', (route) => {
    // Holds the first request for the home page's notices and lets the others pass; the list
    // doubles as the sign that one was caught.
    if (!held.length && route.request().postData()?.includes('homePageFormNotice')) held.push(route)
    else void route.continue()
  })
  await app.top.getByRole('button', { name: '首页' }).click()
  await expect.poll(() => held).toHaveLength(1)
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('李').click()
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
  await app.logIn('manager')
  // Released after the second login, though it was made under the first. The backend turns it down
  // with 1002, and that answer must not end the new login.
  await held[0].continue()
  // Waits until the reply has really come, as the checks below would otherwise pass before it
  // could do harm.
  expect(await (await held[0].request().response())!.json()).toMatchObject({ code: 1002 })
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await expect(app.top.getByText('李')).toBeVisible()
  expect(await app.stored('accesstoken')).toBeTruthy()
})

test('a tapped notice opens over a question, which waits for the way back', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('李').click()
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await expect(page.getByRole('alertdialog')).toBeVisible()
  backend.push('manager', { msgType: '2', username: '朝阳路便利店' }, { tapped: true })
  await expect(app.top).toHaveAttribute('data-path', /eventhistory/)
  // The question belongs to the page underneath and is hidden while the notice's page lies over
  // it. That it can be answered after going back shows that it was kept.
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await app.back()
  await page.getByRole('button', { name: '取消' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/myInfo/userInfo')
})

test('a refused logout keeps the login, the next one ends it', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('李').click()
  backend.force('account_api_logout', { code: 500, msg: '请稍后再试' })
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请稍后再试')).toBeVisible()
  expect(await app.stored('accesstoken')).not.toBeNull()
  // The question stayed open after the refusal, so it is confirmed again without pressing the
  // logout button a second time.
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
  // The account's data goes, while the name for the next login and launchFlag stay.
  expect([await app.stored('userData'), await app.stored('accessName'), await app.stored('launchFlag')]).toEqual([null, 'manager', true])
})

test('staff agree once before the map and the operations centre open', async ({ app, page }) => {
  await app.start()
  await app.logIn('manager')
  const tab = (name: string) => app.top.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })
  await tab('电子地图').click()
  await page.getByRole('button', { name: '不同意' }).click()
  expect(await app.path()).toBe('/pages/index/index')
  // A refusal is not remembered: the same tab asks again.
  await tab('电子地图').click()
  await page.getByRole('button', { name: '同意使用' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/defenseCircle/electronicMap')
  await page.getByRole('alertdialog', { name: '申请获取定位权限' }).getByRole('button', { name: '不同意' }).click()
  await tab('首页').click()
  // No question is answered here, as the consent given for the map covers the operations centre
  // too.
  await tab('运营中心').click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/operateCenter/operateCenter')
})

for (const os of ['android', 'ios'] as const) {
  test(`an alarm notice on ${os} rings and is kept once`, async ({ app, page, backend }) => {
    // A sound cannot be seen, so each player that starts writes its source into the page. The
    // script has to be added before the app starts, because it runs when a page loads, ahead of
    // the app's own code. As the function returns an object, new hands out the real player.
    await page.addInitScript(() => {
      const create = window.Audio
      window.Audio = function (source: string) {
        const player = new create(source)
        player.addEventListener('playing', () => document.body.append(`[played ${source}]`))
        return player
      } as unknown as typeof Audio
    })
    await app.start({ os })
    await app.logIn('customer')
    const message = { msgType: '2', uuid: 'u1', username: '朝阳路便利店', alarmdescribe: '门磁报警', createTime: '2026-12-25 08:00:00' }
    expect(backend.push('customer', message)).toBe(1)
    // The same uuid again: the list checked below must still hold one entry, since toMatchObject
    // also compares the length of a list.
    backend.push('customer', message)
    await expect(page.getByText('[played /static/wav-file/alarm0.mp3]').first()).toBeAttached()
    await expect(page.getByRole('button', { name: '朝阳路便利店' })).toBeVisible()
    // The key ends in the account's id, so notices are kept apart by account. The content checked
    // next is username and alarmdescribe joined together.
    const key = `jpushDatas${((await app.stored('userData')) as { accId: string }).accId}`
    expect(JSON.parse((await app.stored(key)) as string)).toMatchObject([{ uuid: 'u1', title: '报警消息', content: '朝阳路便利店门磁报警' }])
  })
}

test('what comes late for the last account is not kept for the next', async ({ app, page }) => {
  await app.start()
  let deliver: (() => Promise<void>) | undefined
  await page.route('**/*check.do', async (route) => {
    // Lets everything pass but the first request for the scene configuration. That one is answered
    // by the server at once, under the old account, and just its reply is held back; deliver is
    // both the means to release it and the sign that it is held.
    if (deliver || !route.request().postData()?.includes('getsceneconfig')) return route.continue()
    const response = await route.fetch()
    deliver = () => route.fulfill({ response })
  })
  await app.logIn('customer')
  await expect.poll(() => deliver).toBeTruthy()
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('陈').click()
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
  // The reply arrives between the two logins. Were it kept, the next account would find the
  // customer's configuration instead of its own shortcuts.
  await deliver!()
  await app.logIn('patrol')
  await expect(app.top.getByRole('navigation', { name: '快捷功能' })).toContainText('处警工单')
})

test('a question keeps the keyboard to itself and gives it back', async ({ app, page }) => {
  await app.start()
  await app.logIn('customer')
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('陈').click()
  const leave = app.top.getByRole('button', { name: '退出登录' })
  // Pressed by key, so the button has the focus when the question opens and there is a place to
  // return it to.
  await leave.press('Enter')
  const question = page.getByRole('alertdialog')
  await expect(question).toBeFocused()
  // Going backwards from the question would reach the page behind it if the focus were not held.
  await page.keyboard.press('Shift+Tab')
  await expect(leave).not.toBeFocused()
  await question.press('Escape')
  await expect(question).toBeHidden()
  await expect(leave).toBeFocused()
})
