/*
 * Drives the app in a browser against a backend that lives in the same process, from the first
 * start through login to the home screen and the pages it leads to. Tests prepare `backend.state`
 * before login, so that the first reads already find it, and change it later to play a server that
 * has moved on. `backend.force` spoils chosen answers, `backend.push` sends a message to a
 * logged-in account, and `backend.calls` shows what the app has asked. Checks on `app.top` concern
 * the screen lying uppermost; dialogs, toasts and message banners are looked for on `page`, as
 * they may lie outside it.
 */
import { isWaiting, isWorkerOf } from '../backend/areas/orderLife'
import { expect, test } from './app'

const area = '/pages/applicationCenter'

test('a customer sees the arm state, and the way to change it opens for that host', async ({ app, backend, page }) => {
  const [host] = backend.state.hosts.filter(({ accId }) => accId === '1001')
  Object.assign(host!, { userArm: 1, armTime: '2024-05-01 22:00:00' })
  // An empty choice still leaves 更多 in the grid, so one button is expected below. The same account
  // with its usual choice shows five: four shortcuts and 更多.
  backend.state.chosenShortcuts.set('1001', [])
  await app.start()
  await app.logIn('customer')
  await expect(app.top).toContainText('布防时间：2024-05-01 22:00:00')
  await expect(app.top.getByText('工单消息')).toHaveCount(0)
  await expect(app.top.getByRole('navigation', { name: '快捷功能' }).getByRole('button')).toHaveText(['更多'])
  // This check does not retry, so it stands after the home has shown its content; placed earlier
  // it would pass before the calls had gone out.
  expect(backend.calls.map(({ method }) => method)).not.toContain('accountapp_api_getWorkspaceByAccId')

  await app.top.getByRole('button', { name: '点击回控' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/defence')
  await app.back()

  // The picture inside the button is waited for before the tap, so that this test covers playing a
  // camera already known. The tap that comes too early has a test of its own.
  await expect(app.top.getByRole('button', { name: '播放视频' }).getByRole('presentation')).toBeVisible()
  await app.top.getByRole('button', { name: '播放视频' }).click()
  await expect(page.locator('.video-layer')).toBeVisible()
})

test('a worker goes off duty, and the order notices lead to their lists', async ({ app, backend, page }) => {
  await app.start({ stored: { locationPermission1: true, locationPermission: 1 } })
  // On duty in area 501 and off duty elsewhere: switching off this one area then takes the worker
  // from 在岗 to 离岗 as a whole. With a second area left on, the last check of the button could not
  // tell.
  for (const member of backend.state.memberships) if (member.accId === '1004') member.accWorkspaceType = member.workspaceId === '501' ? 1 : 0
  await app.logIn('patrol')
  await expect(app.top.getByText('武林工作区')).toBeVisible()
  // The calls go out over some time after login, hence the poll. `arrayContaining` leaves their
  // order open and lets further calls pass.
  await expect.poll(() => backend.calls.map(({ method }) => method)).toEqual(expect.arrayContaining([
    'basic_app_queryHomePageConfig', 'file_api_downloadBanner', 'account_api_getGeneralSettings', 'accountapp_api_getWorkspaceByAccId',
    'account_app_querySoundMethod', 'form_api_homePageFormNotice', 'emap_api_getWorkSpaceByAccId', 'sceneconfig_api_getsceneconfig',
  ]))

  await app.top.getByRole('button', { name: '在岗' }).click()
  const duty = page.getByRole('dialog', { name: '工作区' })
  const first = duty.getByRole('switch', { name: '武林工作区' })
  await expect(first).toBeChecked()
  // The server carries the change out, but its answer gets lost, and the reading that follows
  // fails too. The app thus has no word on whether the switch took effect and must find out when
  // the dialog is opened again.
  backend.force('accountapp_api_updWorkspaceTypeByAccId', { lost: true })
  backend.force('accountapp_api_getWorkspaceByAccId', { drop: true })
  await first.click()
  // Looks at the server's own record, here the membership of account 1004 in area 501, since the
  // screen cannot yet prove that the change arrived.
  await expect.poll(() => backend.state.memberships.find(({ spaceaccId }) => spaceaccId === '1004501')?.accWorkspaceType).toBe(0)
  // The switch has to come to rest before the back key, or the dialog would be left in the middle
  // of the saving.
  await expect(first).toHaveAttribute('aria-busy', 'false')
  await app.back()
  // The shortcuts grid can hold a button named 更多 as well; the last one on the screen is the one
  // that opens the duty dialog.
  await app.top.getByRole('button', { name: '更多' }).last().click()
  await expect(first).not.toBeChecked()
  await app.back()
  await expect(app.top.getByRole('button', { name: '离岗' })).toBeVisible()

  await app.top.getByRole('button', { name: /处警单/ }).click()
  await expect(app.top).toHaveAttribute('data-path', `${area}/dealform/dealform`)
})

test('a message rings once, waits in the notification centre and leads on from there', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  // Sent without `tapped`, the message appears as a banner inside the running app and opens its
  // screen once the banner is touched.
  const message = { msgType: '9', uuid: 'one', formId: '40001', username: '锦绣便利店', alarmdescribe: '尚未布防', createTime: '2024-05-01 23:00:00' }
  backend.push('customer', message)
  await page.getByRole('button', { name: /锦绣便利店/ }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/defence')
  await app.back()

  await app.top.getByRole('button', { name: '通知' }).click()
  const rows = app.top.locator('.notice')
  // Opening the message from its banner neither removes it from the centre nor enters it twice, so
  // exactly one row is expected.
  await expect(rows).toHaveCount(1)
  await rows.filter({ hasText: '未布防提醒' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/defence')
  await app.back() // from arming always to the home screen
  // The back key led to the home screen and not to the centre, so the centre has to be opened anew
  // before it can be cleared.
  await app.top.getByRole('button', { name: '通知' }).click()
  await app.top.getByRole('button', { name: '全部清空' }).click()
  await page.getByRole('button', { name: /确定|确认/ }).click()
  await expect(app.top).toContainText('暂无记录')
})

test('a tapped message of each type opens its screen', async ({ app, backend }) => {
  await app.start()
  await app.logIn('manager')
  // The messages follow one another without a step back, so from the second on each arrives while
  // the screen of the one before lies open. Some types lead to a single record, others to a list,
  // although the same `formId` is sent with them.
  for (const [msgType, path] of [
    ['2', `${area}/eventhistory/eventhistory`], ['3', `${area}/dealform/dealDetails`], ['4', `${area}/epcform/epcDetails`],
    ['5', `${area}/busform/busDetails`], ['6', `${area}/xjform/xjDetails`], ['7', `${area}/repairform/repairDetails`],
    ['10', `${area}/xjform/xjform`], ['11', '/pages/operateCenter/outletsOpened'], ['12', '/pages/defenseCircle/RegionalRecordList'],
  ] as const) {
    backend.push('manager', { msgType, formId: '1' }, { tapped: true })
    await expect(app.top).toHaveAttribute('data-path', path)
  }
})

test('chosen shortcuts are saved and stand on the home screen', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  const grid = app.top.getByRole('navigation', { name: '快捷功能' })
  await expect(grid.getByRole('button')).toHaveCount(5)
  // Forced once the home has read its shortcuts, so the failure meets the reading done by the page
  // behind 更多. It is used up there, and the next reading succeeds.
  backend.force('sceneconfig_api_getsceneconfig', { code: 500, msg: '读取失败' })
  await grid.getByRole('button', { name: '更多' }).click()
  await expect(page.getByText('读取失败')).toBeVisible()
  const edit = app.top.getByRole('button', { name: '编辑' })
  await edit.click() // reads the choice again in place of saving an empty one
  const chosen = app.top.getByRole('region', { name: '已添加' })
  // Four, not five: 更多 belongs to the home grid and is not a chosen shortcut.
  await expect(chosen.getByRole('button')).toHaveCount(4)

  // The first click was spent on reading the choice again; this second one begins the editing.
  await edit.click()
  await chosen.getByRole('button', { name: '删除报警历史' }).click()
  await app.top.getByRole('region', { name: '全部' }).getByRole('button', { name: '添加联防圈' }).click()
  // The same account on another phone.
  backend.state.chosenShortcuts.set('1001', ['20', '19', '22', '31'])
  // The save reaches the server but its answer is lost. By then the stored choice also differs
  // from the one this phone had read, because of the change made just above.
  backend.force('sceneconfig_api_saveshortcutsconfig', { lost: true })
  await app.top.getByRole('button', { name: '完成' }).click()
  // 编辑 coming back shows that the editing ended in spite of the lost answer.
  await expect(edit).toBeVisible()
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/index')
  // Given a list, `toHaveText` compares number and order too, so a shortcut left over, doubled or
  // moved would fail here.
  await expect(grid.getByRole('button')).toHaveText(['视频应用', '设备管理', '联防圈', '报修', '更多'])
})

test('an update waits for the home screen, can be put off, and a failed download begins again', async ({ app, backend, page }) => {
  // The address leads to a picture instead of an installable package, which makes the download
  // fail further down. The line break in the content has to become two paragraphs.
  Object.assign(backend.state.newestVersion, { version: '9.0.0', content: '第一行\n第二行', url: `${backend.url}/icon.svg` })
  let answer: (() => Promise<void>) | undefined
  // Holds the version check back until the test lets it go, and passes other calls on at once.
  // `answer` stays undefined until the check has been asked, which is what the poll below waits
  // for.
  await page.route('**/*check.do', (route) => {
    if (!route.request().postData()?.includes('file_api_checkVersion')) return route.continue()
    answer = () => route.continue()
  })
  await app.start()
  // Begins listening before login but is not awaited here: the response comes only after `answer`
  // is called, so waiting at this place would hang.
  const told = page.waitForResponse((response) => !!response.request().postData()?.includes('file_api_checkVersion'))
  await app.logIn('customer')
  const dialog = page.getByRole('dialog', { name: '版本更新' })
  // The home is left before the answer is released, so the news of the update arrives while
  // another screen lies on top.
  await app.top.getByRole('button', { name: '通知' }).click()
  await expect.poll(() => answer).toBeTruthy()
  await answer!()
  // A hidden dialog passes `toBeHidden` at once. Waiting until the response has fully arrived
  // gives the check its meaning: the app could know of the update and still keeps quiet.
  await (await told).finished()
  await expect(dialog).toBeHidden()
  await app.back()
  await expect(dialog.getByRole('paragraph')).toHaveText(['第一行', '第二行'])
  await dialog.getByRole('button', { name: '立即更新' }).click()
  await expect(page.getByText('更新失败，请重新下载')).toBeVisible()
  // After the failure the button offers the download again, where a download under way would show
  // its progress in its place.
  await expect(dialog.getByRole('button', { name: '立即更新' })).toBeVisible()
  await dialog.getByRole('button', { name: '取消' }).click()
  await expect(dialog).toBeHidden()
  await expect(app.top.getByRole('navigation', { name: '主导航' })).toBeVisible()
})

test('a forced update stays until it is installed', async ({ app, backend, page }) => {
  // With `isfore` set to 1 the dialog has one button, so there is no 取消 to put the update off.
  Object.assign(backend.state.newestVersion, { version: '9.0.0', isfore: 1 })
  await app.start()
  await app.logIn('manager')
  const dialog = page.getByRole('dialog', { name: '版本更新' })
  await expect(dialog.getByRole('button')).toHaveCount(1)
  // Neither the back key nor a tapped message may remove the dialog. The message still opens its
  // screen underneath, so the app goes on working below it.
  await app.back()
  backend.push('manager', { msgType: '2', uuid: 'u1', username: '朝阳路便利店' }, { tapped: true })
  await expect(app.top).toHaveAttribute('data-path', `${area}/eventhistory/eventhistory`)
  await expect(dialog).toBeVisible()
  // The download may begin as soon as the button is clicked, so the waiting has to start before
  // the click.
  const installed = page.waitForEvent('download')
  await dialog.getByRole('button', { name: '立即更新' }).click()
  expect((await installed).suggestedFilename()).toBe('update.apk')
  await expect(dialog.getByRole('button')).toHaveText('下载中(100%)')
})

test('a start without network ends in a view that tries again', async ({ app, page }) => {
  await app.start()
  await app.logIn('customer')
  const arm = app.top.getByRole('button', { name: '点击回控' })
  // The arm button being ready shows that login and the first reading are done; the reload below
  // then begins with an account that is already logged in.
  await expect(arm).toBeEnabled()
  // Cuts off the calls ending in `.do` alone. The page and its scripts still load, so the app
  // itself starts and has to cope with a silent server.
  await page.route('**/*.do', (route) => route.abort('internetdisconnected'))
  await page.reload()
  await expect(app.top).toContainText('加载超时，请重试')
  await page.unroute('**/*.do')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(arm).toBeEnabled()
  await expect(app.top.getByRole('navigation', { name: '快捷功能' }).getByRole('button')).toHaveCount(5)
})

test('answers lost at the start are asked for again when the home is shown', async ({ app, backend }) => {
  await app.start()
  // Both answers are spoilt before login, as the home asks for them right after it. The first
  // leaves a timeout text in place of the shortcuts, the second leaves 运营中心 out.
  for (const method of ['sceneconfig_api_getsceneconfig', 'basic_app_queryHomePageConfig']) backend.force(method, { drop: true })
  await app.logIn('manager')
  const { top } = app
  await expect(top.getByText('加载超时')).toBeVisible()
  await expect(top.getByRole('button', { name: '运营中心' })).toHaveCount(0)
  // Going to another tab and back is enough to fetch both; no retry button is touched.
  await top.getByRole('button', { name: '个人中心' }).click()
  await top.getByRole('button', { name: '首页' }).click()
  await expect(top.getByRole('navigation', { name: '快捷功能' })).toBeVisible()
  await expect(top.getByRole('button', { name: '运营中心' })).toBeVisible()
})

test('a new order comes into the open home and the open list by itself', async ({ app, backend }) => {
  await app.start({ stored: { locationPermission1: true, locationPermission: 1 } })
  await app.logIn('patrol')
  // A seeded order that waits and belongs to worker 1004 serves as the pattern, so its copies
  // count as orders of the logged-in worker as well. The seed data must contain one, or the test
  // stops here.
  const known = backend.state.orders.find((order) => order.kind.formtype === '1' && isWaiting(order) && isWorkerOf(order, '1004'))!
  const send = (id: string) => {
    // The record is copied before it is changed, which keeps the known order as it was. The date
    // in 2099 makes the copy the newest order, so that the notice on the home names it.
    backend.state.orders.push({ ...known, id, record: { ...known.record, deal_id: id, deal_createtime: '2099-01-01 10:00:00', user_name: `新店${id}` } })
    backend.push('patrol', { msgType: '3', uuid: id, formId: id })
  }
  const notice = app.top.getByRole('button', { name: /处警单/ })
  await expect(notice).toBeVisible()
  // The push carries no `tapped`, so the home stays open and its notice must change by itself.
  send('900001')
  await expect(notice).toContainText('新店900001')
  await notice.click()
  await expect(app.top.getByText('新店900001')).toBeVisible()
  // The same again with the list open, which must show the second order without being left or
  // pulled.
  send('900002')
  await expect(app.top.getByText('新店900002')).toBeVisible()
})

test('what the server refuses to tell never reads as nothing there, and can be asked for again', async ({ app, backend }) => {
  // Three parts of the home are refused, and each has to show its own 重新加载, which gives the three
  // buttons counted below. A text with 暂无 would claim that nothing exists where the server merely
  // declined to tell.
  for (const method of ['sceneconfig_api_getsceneconfig', 'accountapp_api_getWorkspaceByAccId', 'form_api_homePageFormNotice']) {
    backend.force(method, { code: 500, msg: '系统繁忙' })
  }
  await app.start()
  await app.logIn('manager')
  const again = app.top.getByRole('button', { name: '重新加载' })
  await expect(again).toHaveCount(3)
  await expect(app.top.getByText(/暂无/)).toHaveCount(0)
  // Each click mends one part, so the count falls from 3 to 2, 1 and 0. Waiting for it before the
  // next click keeps `first()` from hitting a button whose reading is still under way.
  for (const left of [2, 1, 0]) {
    await again.first().click()
    await expect(again).toHaveCount(left)
  }
  await expect(app.top.getByRole('navigation', { name: '快捷功能' }).getByRole('button')).toHaveCount(10)
  await expect(app.top.getByText('武林工作区')).toBeVisible()
})

test('a tap on the camera before it is known waits for it', async ({ app, backend, page }) => {
  // The camera's data comes after a second and a half, well after the tap. The test taps once, so
  // the app has to remember the tap until then.
  backend.force('user_api_deviceExperience', { delay: 1500 })
  await app.start()
  await app.logIn('customer')
  await app.top.getByRole('button', { name: '播放视频' }).click()
  await expect(page.locator('.video-layer')).toBeVisible()
})

test('an account of which little is known has a home, a personal centre and its pages', async ({ app }) => {
  await app.start()
  await app.logIn('newcomer')
  const { top } = app
  await expect(top.getByText('还没有主机')).toBeVisible()
  await expect(top.getByText('还没有摄像头')).toBeVisible()
  await expect(top.getByRole('button', { name: '点击回控' })).toHaveCount(0)
  await top.getByRole('button', { name: '个人中心' }).click()
  // Matches a name that begins with "n" and a space and has an "r" further on.
  await top.getByRole('button', { name: /^n .*r/ }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/myInfo/userInfo')
  await expect(top.getByRole('button', { name: '退出登录' })).toBeVisible()
})
