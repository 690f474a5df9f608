/*
 * Walks a browser through the account, settings and reminder screens of the phone app, against a
 * backend whose state lives in the test itself. A test acts on the screen through app.top or page,
 * then checks the screen and the maps and lists in backend.state. Failures are arranged with
 * backend.force just before the step that should meet them; a forced answer is used up by one
 * call, so the next try gets the ordinary one. The order of steps within a test therefore matters:
 * later expectations build on what earlier steps have saved.
 */
import { appOn, password, test, expect, type App } from './app'
import { addPhoto } from './orderSteps'

const settingsOf = (backend: { state: { generalSettings: Map<string, string> } }) => backend.state.generalSettings

test('a new phone number, from the old password to the account page', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('customer')
  const { top } = app
  await top.getByRole('button', { name: '个人中心' }).click()
  await top.getByText('陈').click()
  await top.getByRole('button', { name: '手机号码' }).click()
  // A wrong old password still leads to the next page. It is refused only when the change itself
  // is sent, after the code has been entered, which is why 原密码错误 is expected so much later.
  await top.getByPlaceholder('请输入原密码').fill('wrong')
  await top.getByRole('button', { name: '下一步' }).click()
  const phone = top.getByPlaceholder('请输入新的手机号')
  await expect(top.getByText('当前手机号码为13857110010')).toBeVisible()
  // Ten digits, one short of a phone number, fail the format check; the account's own current
  // number then passes it but is refused as already registered.
  await phone.fill('1285711001')
  await top.getByRole('button', { name: '下一步' }).click()
  await expect(page.getByText('手机号码格式不正确')).toBeVisible()
  await phone.fill('13857110010')
  await top.getByRole('button', { name: '下一步' }).click()
  await expect(page.getByText('该帐号已注册')).toBeVisible()

  const newPhone = '13700001111'
  // Needs newPhone to be in the phone field already. The code is looked up in the backend's state
  // under that number, so the wait for the 'sent' text has to come first: before it there may be
  // no entry and the lookup would throw.
  const enterCode = async () => {
    await top.getByRole('button', { name: '下一步' }).click()
    await expect(top.getByText(`验证码已发送至${newPhone}`)).toBeVisible()
    // The button counts down from 60. Any value from 50 to 60 is accepted, so a slow run has about
    // ten seconds before this would fail.
    await expect(top.getByRole('button', { name: /^(60|5\d)$/ })).toBeDisabled()
    await top.getByPlaceholder('请输入验证码').fill(backend.state.codes.get(newPhone)!.code)
    await top.getByRole('button', { name: '完成' }).click()
  }
  await phone.fill(newPhone)
  await enterCode()
  await expect(page.getByText('原密码错误')).toBeVisible()

  // One step back leaves the code page, the second leaves the page for the new number, which
  // brings the old password's field back.
  await app.back()
  await app.back()
  await top.getByPlaceholder('请输入原密码').fill(password)
  await top.getByRole('button', { name: '下一步' }).click()
  await phone.fill(newPhone)
  // The answer to the change is lost although the backend has made it. The app must end on the
  // user page with the new number, masked as 137****1111, rather than report a failure.
  backend.force('account_api_modifyPhoneNum', { lost: true })
  await enterCode()
  await expect(top).toHaveAttribute('data-path', '/pages/myInfo/userInfo')
  await expect(top.getByText('137****1111')).toBeVisible()
  expect(backend.state.accounts.find(({ accName }) => accName === 'customer')!.accPhone).toBe(newPhone)

  // A fresh start and a login with the new number as the account name prove that the change holds
  // beyond the running app.
  await app.start()
  await app.logIn(newPhone)
})

test('a new password ends the login, keeps the consents and opens the account again', async ({ app, page, backend }) => {
  // Two entries with opposite fates: the camera consent has to survive the end of the login, the
  // address has to go with it.
  await app.start({ stored: { permissionCamera1: true, IPaddress: 'x' } })
  await app.logIn('patrol')
  const { top } = app
  await top.getByRole('button', { name: '个人中心' }).click()
  await top.getByText('王').click()
  await top.getByRole('button', { name: '修改密码' }).click()
  await top.getByPlaceholder('请输入原密码').fill(password)
  await top.getByRole('button', { name: '下一步' }).click()
  const submit = async (first: string, second: string) => {
    await top.getByPlaceholder('请设置密码').fill(first)
    await top.getByPlaceholder('请再次输入密码').fill(second)
    await top.getByRole('button', { name: '提交' }).click()
  }
  await submit('Abcdef12', 'Abcdef13')
  await expect(page.getByText('密码和确认密码不一致')).toBeVisible()
  // With no answer the app can't tell whether the new password counts, so it has to say that it
  // may. Sending the same pair again must still be possible after that.
  backend.force('account_api_modifyPassword', { drop: true })
  await submit('Abcdef12', 'Abcdef12')
  await expect(page.getByText('新密码可能已经生效')).toBeVisible()
  await page.getByRole('button', { name: '我知道了' }).click()
  // The answer takes 800 ms and the user steps back meanwhile. The login still has to end, since
  // the old password no longer holds once the answer is in.
  backend.force('account_api_modifyPassword', { delay: 800 })
  await submit('Abcdef12', 'Abcdef12')
  await app.back()
  await expect(top).toHaveAttribute('data-path', '/pages/login/login')
  await expect(top.getByPlaceholder('请输入账号')).toHaveValue('patrol')
  // The results stand in the order of the keys: the consent is kept, the address and the access
  // token are gone. map hands app.stored over without its object, so it must work without `this`.
  expect(await Promise.all(['permissionCamera1', 'IPaddress', 'accesstoken'].map(app.stored))).toEqual([true, null, null])
  expect(backend.calls.findLast(({ method }) => method === 'account_api_modifyPassword')!.params.accpasswordlevel).toBe(2)

  // The form is filled by hand so that the new password can be typed; the account name is still in
  // its field, as checked above.
  await top.getByPlaceholder('请输入密码').fill('Abcdef12')
  await top.getByRole('checkbox').click()
  await top.getByRole('button', { name: /点击登录/ }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/index/index')
})

test('each switch sends the whole setting text at once', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('customer')
  const { top } = app
  await top.getByRole('button', { name: '个人中心' }).click()
  await top.getByRole('button', { name: '通用设置' }).click()
  const sent = () => settingsOf(backend).get('1001')
  // The rows build on each other, so their order is fixed. The first switch turns field one to 1;
  // the Wi-Fi row then changes only field two, 1,1,0,1,1,5 to 1,0,0,1,1,5. The limit 20M is saved
  // as 4 in field three, the playback span as plain 15 in the last. The video row comes twice to
  // show that its field returns to 0 while the other five keep their values.
  for (const [row, choice, text] of [
    ['允许服务商查看监控视频', '', '1,1,0,1,1,5'],
    ['非Wi-Fi网络提醒', '', '1,0,0,1,1,5'],
    ['流量限额提醒', '20M', '1,0,4,1,1,5'],
    ['开机自动接收报警', '', '1,0,4,0,1,5'],
    ['保存设备参数信息', '', '1,0,4,0,0,5'],
    ['报警历史视频回放时间段', '默认前后15s', '1,0,4,0,0,15'],
    ['允许服务商查看监控视频', '', '0,0,4,0,0,15'],
  ]) {
    await top.getByText(row!, { exact: true }).click()
    // Only rows that name a choice open a list of radio buttons; the others are switched by the
    // tap alone.
    if (choice) await page.getByRole('radio', { name: choice }).click()
    await expect.poll(sent).toBe(text)
    // The phone's stored copy has to follow the server's text after every change, not just at the
    // end.
    await expect.poll(() => app.stored('appSetStatus')).toBe(text)
  }

  await app.back()
  await top.getByRole('button', { name: '消息设置' }).click()
  await top.getByRole('button', { name: /响铃模式\s*开启/ }).click()
  // A ringing mode is saved as six fields with a single 1, whereas off is saved as four zeros. Off
  // comes last because the button on the page before is then expected to show it.
  for (const [row, text] of [['持续响铃', '0,0,1,0,0,0'], ['循环响铃三次', '0,1,0,0,0,0'], ['关闭', '0,0,0,0']]) {
    await top.getByRole('radio', { name: row }).click()
    await expect.poll(() => backend.state.soundMethods.get('1001')).toBe(text)
  }
  await app.back()
  await expect(top.getByRole('button', { name: /响铃模式\s*关闭/ })).toBeVisible()
})

test('a refused save takes the switch back, and an unread setting waits', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('customer')
  const { top } = app
  await top.getByRole('button', { name: '个人中心' }).click()
  // The first reading fails, so the switch must stay disabled: a change made from unknown values
  // would overwrite the account's real ones. Reloading reads again and frees it.
  backend.force('account_api_getGeneralSettings', { code: 500 })
  await top.getByRole('button', { name: '通用设置' }).click()
  const video = top.getByRole('switch', { name: '允许服务商查看监控视频' })
  await expect(top.getByText('账号设置读取失败')).toBeVisible()
  await expect(video).toBeDisabled()
  await top.getByText('重新加载').click()
  await expect(video).toBeChecked()

  backend.force('account_api_setGeneralSettings', { code: 500 })
  await video.click()
  await expect(page.getByText('修改失败')).toBeVisible()
  // In the first field 0 shows as switched on and 1 as off, the reverse of the Wi-Fi field. A
  // checked switch here means that the refused change was taken back.
  await expect(video).toBeChecked()

  // Here the change is saved but its answer is lost. The switch has to end up off, in line with
  // the 1 in the first field, instead of jumping back as after a refusal.
  backend.force('account_api_setGeneralSettings', { lost: true })
  await video.click()
  await expect(video).not.toBeChecked()
  await expect.poll(() => settingsOf(backend).get('1001')).toBe('1,1,0,1,1,5')
})

test('two phones of one account keep what the other has changed', async ({ app, page, backend, browser }) => {
  test.slow()
  // The second phone collects its problems in a list of its own, which the test has to check
  // itself at the end.
  const problems: string[] = []
  const other = appOn(await browser.newPage(), backend, problems)
  for (const phone of [app, other]) {
    await phone.start()
    await phone.logIn('customer')
    await phone.top.getByRole('button', { name: '个人中心' }).click()
    await phone.top.getByRole('button', { name: '通用设置' }).click()
  }
  const video = (phone: App) => phone.top.getByRole('switch', { name: '允许服务商查看监控视频' })
  // This phone must have read the old setting before the other one changes it; otherwise it would
  // hold no outdated copy and the test would prove nothing.
  await expect(video(app)).toBeChecked()
  await video(other).click()
  await expect.poll(() => settingsOf(backend).get('1001')).toBe('1,1,0,1,1,5')

  const wifi = app.top.getByRole('switch', { name: '非Wi-Fi网络提醒' })
  // A change is saved on top of a fresh reading. When that reading fails nothing is sent, so the
  // text stays 1,1,0,1,1,5. The next tap reads the other phone's 1 and saves 1,0,0,1,1,5; from its
  // outdated copy this phone would have sent 0,0,0,1,1,5 and undone the other's change.
  backend.force('account_api_getGeneralSettings', { drop: true })
  await wifi.click()
  await expect(wifi).toBeChecked()
  expect(settingsOf(backend).get('1001')).toBe('1,1,0,1,1,5')
  await wifi.click()
  await expect(video(app)).not.toBeChecked()
  expect(settingsOf(backend).get('1001')).toBe('1,0,0,1,1,5')

  // Too slow for the phone, which learns of it later.
  backend.force('account_api_setGeneralSettings', { delay: 11_000 })
  await wifi.click()
  // The timeouts are longer than the delay of eleven seconds, since the switch can only settle
  // once the late change is found on the server.
  await expect(page.getByText('没有收到答复，尚未确认是否保存成功')).toBeVisible({ timeout: 15_000 })
  await expect(wifi).toBeChecked({ timeout: 15_000 })

  const account = backend.state.accounts.find(({ accName }) => accName === 'customer')!
  // account is the backend's own object, so this acts like a portrait changed on another phone.
  // Saving the name afterwards must not send the old portrait back with it.
  account.fileUrl = '/kms/new-portrait.jpg'
  await app.back()
  await app.top.getByText('陈').click()
  await app.top.getByRole('button', { name: '真实姓名' }).click()
  await app.top.getByPlaceholder('请输入真实姓名').fill('陈新')
  await app.top.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => account).toMatchObject({ ainfoRealname: '陈新', fileUrl: '/kms/new-portrait.jpg' })
  expect(problems).toEqual([])
})

test('withdrawn consents leave what they should', async ({ app, page, backend }) => {
  await app.start({ stored: { mapAndOperateMode: '1' } })
  await app.logIn('manager')
  const { top } = app
  const withdraw = async (name: string) => {
    await top.getByRole('button', { name: '个人中心' }).click()
    await top.getByRole('button', { name: '通用设置' }).click()
    await top.getByRole('button', { name }).click()
    await page.getByRole('button', { name: '确定' }).click()
  }
  await withdraw('撤回收集非必要个人信息功能')
  await expect(top).toHaveAttribute('data-path', '/pages/index/index')
  // Withdrawing is stored as -1 in place of the 1 given at the start. The map then has to ask
  // again, and the question is declined so that the walk can go on.
  expect(await app.stored('mapAndOperateMode')).toBe('-1')
  await top.getByRole('button', { name: '电子地图' }).click()
  await page.getByRole('button', { name: '不同意' }).click()

  // The delay keeps the login alive on the server for half a second after the app has left it,
  // which is the gap the message below is sent into.
  backend.force('account_api_logout', { delay: 500 })
  await withdraw('撤回隐私政策授权')
  await expect(top).toHaveAttribute('data-path', '/pages/browseMode/index/guide')
  // Keys starting with 'phone:' belong to the device and stay; whatever else was stored for the
  // user must be gone.
  expect(await page.evaluate(() => Object.keys(localStorage).filter((key) => !key.startsWith('phone:')))).toEqual([])
  expect(await app.stored('phone:privacyConsent')).toBe(false)
  // Sent before the server has ended the login.
  backend.push('manager', { msgType: '2', username: '锦绣便利店' })
  // The wait for the logout comes first because a count of zero would pass at once, before the
  // message had any time to show up.
  await expect.poll(() => backend.state.logins.size).toBe(0)
  await expect(page.getByText('锦绣便利店')).toHaveCount(0)
})

test('a portrait that arrives after its user has left is nobody else\'s', async ({ app, page, backend }) => {
  await app.start({ stored: { storagePermission1: true, storagePermission: 1 } })
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('李').click()
  const change = () => addPhoto(app, page, app.top.getByRole('button', { name: '头像' }))
  const logins = () => backend.calls.filter(({ method }) => method === 'account_api_login').length
  // A snapshot of the accounts as text, so a portrait written to either user's account would show
  // in the comparison.
  const before = JSON.stringify(backend.state.accounts)
  // Replaced by the route once the upload comes in; calling it lets the held answer go. The route
  // serves one request only, so the later upload takes the ordinary way.
  let arrive = () => {}
  await page.route('**/uploadFile.do', async (route) => {
    await new Promise<void>((resolve) => (arrive = resolve))
    await route.fulfill({ json: { code: 200, data: { url: '/head/of-manager.jpg', id: '77' } } })
  }, { times: 1 })
  await change()
  await expect(page.getByText('更新中')).toBeVisible()
  await app.back()
  await app.top.getByText('李').click()
  await app.top.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
  await app.logIn('customer')
  // Counts both logins, so the answer really is released into another user's session.
  expect(logins()).toBe(2)
  arrive()
  // Nothing visible marks an answer that is ignored, so the test gives it half a second to do harm
  // before looking.
  await page.waitForTimeout(500)
  await expect(page.getByText('上传成功')).toHaveCount(0)
  expect(JSON.stringify(backend.state.accounts)).toBe(before)

  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByText('陈').click()
  // Ends the login on the server only. The app still believes in it, and the next portrait change
  // must lead to the login page.
  backend.state.logins.clear()
  await change()
  await expect(app.top).toHaveAttribute('data-path', '/pages/login/login')
})

test('a reminder is set for one device, and taken away again', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('customer')
  const { top } = app
  await top.getByRole('button', { name: '个人中心' }).click()
  await top.getByRole('button', { name: '消息设置' }).click()
  await top.getByRole('button', { name: /未布防提醒\s*关闭/ }).click()
  const device = top.getByRole('button', { name: /锦绣便利店（朝晖店）/ })
  await device.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(device).toContainText(/\d\d:\d\d/)
  await device.click()
  await expect(page.getByRole('button', { name: '取消提醒' })).toBeVisible()
  // Back closes the open menu and leaves the page and the chosen time as they were.
  await app.back()
  await expect(device).toContainText(/\d\d:\d\d/)
  await device.click()
  await page.getByRole('button', { name: '取消提醒' }).click()
  await expect(device).toContainText('未设置')
  expect([...backend.state.remindTimes.values()]).toEqual([''])
  await app.back()
  await expect(top.getByRole('button', { name: /未布防提醒\s*关闭/ })).toBeVisible()
})
