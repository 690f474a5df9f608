/*
 * Covers the ways into the app: the consent and guide at a first start, the login, a forgotten
 * password, a registration and the choice of a server. Each test starts the app with a chosen
 * storage, either fresh or with given entries, and then checks where the path leads. Reloads come
 * in between, because what counts is often what the app has remembered rather than what it shows.
 * Codes that would come by SMS are read from the backend's state.
 */
import { expect, test } from './app'

const visitorHome = '/pages/browseMode/index/index'
const newPassword = 'Sunrise2024'

test('a new Android phone: consent, guide, login', async ({ app, page }) => {
  await app.start({ fresh: true })
  await page.getByRole('button', { name: '同意并使用' }).click()
  await expect(page.getByText('汐棠自启动和关联启动说明')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  // A tap on a slide must not leave the guide here; that is left to the button below.
  await app.top.getByRole('heading', { name: '一键布防' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/guide')
  await app.top.getByRole('button', { name: '立即体验' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
  expect(await app.stored('launchFlag')).toBe(true)
  expect(await app.stored('PushID')).toBeTruthy()
  // The stored flag must now take the app straight to the login, past consent and guide.
  await page.reload()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
})

test('a new iPhone: the slides wait for the consent', async ({ app }) => {
  await app.start({ fresh: true, os: 'ios' })
  const { top } = app
  // As long as the consent is open there must be no way past the slides.
  await expect(top.getByRole('button', { name: '跳过' })).toBeHidden()
  // The policy has to be readable before anybody agrees to it, and the way back must return to the
  // same question.
  await top.getByRole('link', { name: '《汐棠云隐私政策》' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/myInfo/h5')
  await app.back()
  await top.getByRole('button', { name: '同意并使用' }).click()
  await top.getByRole('button', { name: '跳过' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/login/login')
  expect(await app.stored('privacy')).toBe(true)
})

test('an iPhone whose user refuses browses, and may change their mind', async ({ app, page, backend }) => {
  await app.start({ fresh: true, os: 'ios' })
  const { top } = app
  // Beside the unanswered box a tap only looks around.
  await top.locator('.slides').click({ position: { x: 195, y: 800 } })
  await expect(top).toHaveAttribute('data-path', visitorHome)
  // Looking around is no answer, so nothing is recorded and the reload puts the question again.
  // The refusal after it is an answer: the next reload goes straight to the visitor home.
  expect(await app.stored('iosIsBrowseMode')).toBeNull()
  await page.reload()
  await top.getByRole('button', { name: '不同意,进入浏览模式' }).click()
  await expect(top).toHaveAttribute('data-path', visitorHome)
  await page.reload()
  await expect(top).toHaveAttribute('data-path', visitorHome)

  // The system has to be named again, since this address replaces the one the app was started
  // with.
  await page.goto(`${backend.url}/?os=ios&open=/pages/browseMode/index/guide`)
  await top.getByRole('button', { name: '同意并使用' }).click()
  // After the consent a tap on a slide leads to the login. In the Android test below the same tap
  // follows a refusal and leads to the visitor home.
  await top.getByRole('heading', { name: '一键布防' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/browseMode/login/login')
  await app.logIn('customer')
  await expect(top).toHaveAttribute('data-path', visitorHome)
  expect(backend.calls.find(({ method }) => method === 'account_api_login')?.params.pushid).toBe('kozu685')
})

test('an Android phone whose user refused is asked again by the visitor guide', async ({ app, page, backend }) => {
  await app.start({ fresh: true })
  await page.getByRole('button', { name: '不同意,进入浏览模式' }).click()
  await expect(app.top).toHaveAttribute('data-path', visitorHome)
  await page.goto(`${backend.url}/?open=/pages/browseMode/index/guide`)
  await page.getByRole('button', { name: '不同意,进入浏览模式' }).click()
  await app.top.getByRole('heading', { name: '一键布防' }).click()
  await expect(app.top).toHaveAttribute('data-path', visitorHome)
})

test('a forgotten password is set anew by SMS, and signs in', async ({ app, page, backend }) => {
  // The two entries show what the reset does to the storage: the name must survive it, the draft
  // must not.
  await app.start({ stored: { accessName: 'patrol', draft: 'x' } })
  const { top } = app
  const phone = backend.state.accounts.find(({ accName }) => accName === 'patrol')!.accPhone
  const next = top.getByRole('button', { name: '下一步' })
  await top.getByRole('button', { name: '忘记密码' }).click()
  // A number without an account must be turned down here, before any code is sent.
  await top.getByPlaceholder('请输入您的手机号码').fill('13900000000')
  await next.click()
  await expect(page.getByText('该手机号未注册')).toBeVisible()
  await top.getByPlaceholder('请输入您的手机号码').fill(phone)
  await next.click()

  await expect(top.getByText(`验证码已发送至${phone}`)).toBeVisible()
  // A name of digits alone is the countdown; while it runs, no further code can be asked for.
  await expect(top.getByRole('button', { name: /^\d+$/ })).toBeDisabled()
  // A wrong code first: the step must stay, so that the right one can be typed into the same
  // field.
  await top.getByPlaceholder('请输入验证码').fill('0')
  await next.click()
  await expect(page.getByText('操作失败，请重新发送')).toBeVisible()
  await top.getByPlaceholder('请输入验证码').fill(backend.state.codes.get(phone)!.code)
  await next.click()

  await top.getByPlaceholder('请设置密码').fill(newPassword)
  // Differs by one character at the end, enough to tell a full comparison from one of the
  // beginnings.
  await top.getByPlaceholder('请再次输入密码').fill(`${newPassword}!`)
  await top.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('密码和确认密码不一致')).toBeVisible()
  await top.getByPlaceholder('请再次输入密码').fill(newPassword)
  await top.getByRole('button', { name: '提交' }).click()

  await expect(top).toHaveAttribute('data-path', '/pages/login/login')
  await expect(top.getByPlaceholder('请输入账号')).toHaveValue('patrol')
  // `launchFlag` is gone together with the draft, which is why the guide comes up once more after
  // the reload below.
  expect([await app.stored('draft'), await app.stored('launchFlag')]).toEqual([null, null])
  await top.getByPlaceholder('请输入密码').fill(newPassword)
  await top.getByRole('checkbox').click()
  await top.getByRole('button', { name: '点击登录' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/index/index')
  // Looks through every recorded call, those of the reset and of the login alike: the password may
  // not appear in any of them as it was typed.
  expect(JSON.stringify(backend.calls)).not.toContain(newPassword)

  // The guide shows once more, and leads to where the user is signed in.
  await page.reload()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  await top.getByRole('button', { name: '跳过' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/index/index')
})

test('a registration ends at the login with the new name, which signs in', async ({ app, page, backend }) => {
  await app.start()
  await page.goto(`${backend.url}/?open=/pages/login/registOneStep`)
  const { top } = app
  const phone = '13900001234'
  const next = top.getByRole('button', { name: '下一步' })
  await top.getByPlaceholder('请输入您的手机号码').fill(phone)
  // The box is not ticked yet, so the tap must end in the message; the same number goes on after
  // the tick.
  await next.click()
  await expect(page.getByText('请同意隐私政策和服务协议')).toBeVisible()
  await top.getByRole('checkbox').click()
  await next.click()
  await expect(top.getByRole('button', { name: /^\d+$/ })).toBeVisible()
  await top.getByPlaceholder('请输入验证码').fill(backend.state.codes.get(phone)!.code)
  await next.click()
  await top.getByPlaceholder('请输入手机号').fill(phone)
  await top.getByPlaceholder('请设置密码').fill(newPassword)
  await top.getByPlaceholder('请确认密码').fill(newPassword)
  await next.click()
  // Belongs to an existing account. The refusal must leave the step open for another name.
  await top.getByPlaceholder('请填写帐号名').fill('customer')
  await top.getByRole('button', { name: '完成' }).click()
  await expect(page.getByText('帐号名已被使用')).toBeVisible()
  // The account is made, but nobody hears of it at first.
  backend.force('account_api_registAccount', { lost: true })
  // The question whether the phone now has an account fails as well, so the first tap can only
  // report the network.
  backend.force('account_api_getAccountByAccountPhone', { drop: true })
  await top.getByPlaceholder('请填写帐号名').fill('new_customer')
  await top.getByRole('button', { name: '完成' }).click()
  await expect(page.getByText('网络不给力，请稍后')).toBeVisible()
  // The account exists by now. This tap must recognise it as the user's own and go on to the
  // login, not complain that the name is taken.
  await top.getByRole('button', { name: '完成' }).click()
  await expect(top.getByPlaceholder('请输入账号')).toHaveValue('new_customer')
  await top.getByPlaceholder('请输入密码').fill(newPassword)
  await top.getByRole('checkbox').click()
  await top.getByRole('button', { name: '点击登录' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/index/index')
})

test.describe('the server setting page', () => {
  // The browser build may only reach the servers of its settings; a phone posts past the web view.
  test.use({ bypassCSP: true })

  test('keeps what the typed server answers', async ({ app, page, backend }) => {
    // Plays the server that will be typed in: path and body are passed on to the test backend, and
    // its answer goes back with the header that lets a page of another origin read it. Since the
    // pattern names host and port, nothing but exactly this address gets an answer.
    await page.route('https://10.0.0.7:8443/**', async (route) => {
      const reply = await fetch(backend.url + new URL(route.request().url()).pathname, {
        method: 'POST',
        headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
        body: route.request().postData(),
      })
      await route.fulfill({ body: await reply.text(), headers: { 'Access-Control-Allow-Origin': '*' } })
    })
    await app.start()
    await page.goto(`${backend.url}/?open=/pages/login/setIP`)
    await page.getByRole('button', { name: '确定' }).click()
    const { top } = app
    // Typed key by key, beginning in the first box. The dots have to carry on into the next ones,
    // and the two characters at the end must be dropped for the request to reach the route above.
    await top.getByLabel('IP地址第1段').click()
    await page.keyboard.type('10.0.0.7/@')
    await top.getByRole('button', { name: '检查并保存' }).click()
    await expect(page.getByText('请输入端口号')).toBeVisible()
    // Nothing is set up to answer at this port, and the page must then refuse the address instead
    // of storing it.
    await top.getByLabel('端口号').fill('1')
    await top.getByRole('button', { name: '检查并保存' }).click()
    await expect(page.getByText('请输入正确的IP地址')).toBeVisible()
    // What follows the digits has to be cut off, leaving 8443.
    await top.getByLabel('端口号').fill('8443#x')
    await top.getByRole('button', { name: '检查并保存' }).click()
    await expect(page.getByText('连通已保存')).toBeVisible()
    // The address kept is the one named in the server's answer, here that of the test backend, and
    // not the one typed.
    expect(await app.stored('IPaddress')).toBe(backend.url)
  })
})

test('a page that lacks what it needs says so, also after another try', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('manager')
  // Opened without any parameters, so the page does not know which order it is for.
  await page.goto(`${backend.url}/?open=/pages/operateCenter/orderBack`)
  const again = app.top.getByRole('button', { name: '重新加载' })
  // The second attempt lacks the same things. The page must come back to its message and its
  // button, not stay empty or go on loading.
  await again.click()
  await expect(app.top.getByRole('heading', { name: '退回工单' })).toBeVisible()
  await expect(again).toBeVisible()
})
