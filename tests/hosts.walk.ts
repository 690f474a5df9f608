/*
 * Follows an alarm, a host and a site through the pages that hang together with them: event,
 * cameras, map, phone numbers and orders. Hosts and sites are taken from `backend.state`, so the
 * expected names and addresses come from the same data the app is served. Some tests get to their
 * page by a message, others open it directly through the `open` parameter after login. What the
 * app sent is read from `backend.calls`, where the screen alone could not show which host or
 * filter was asked for.
 */
import { expect, test } from './app'

const area = '/pages/applicationCenter'

// A fixed place is granted to every test here, so no permission prompt gets in the way and a
// distance to a host can be worked out.
test.use({ permissions: ['geolocation'], geolocation: { latitude: 30.27, longitude: 120.16 } })

test('an alarm leads from its notice to the event, the cameras on site, the host and an order', async ({ app, backend, page }) => {
  await app.start({ stored: { locationPermission1: true, locationPermission: '1' } })
  await app.logIn('patrol')
  const host = backend.state.hosts[0]
  // `tapped` makes the alarm open the event list directly, as if its notice had been touched
  // outside the app.
  backend.alarm(host.userId, { tapped: true })
  const { top } = app
  await expect(top).toHaveAttribute('data-path', `${area}/eventhistory/eventhistory`)
  const first = top.getByRole('button', { name: host.userName }).first()
  await expect(first).toContainText('大门门磁报警')
  await first.click()

  await expect(top).toHaveAttribute('data-path', `${area}/eventhistory/details`)
  await expect(top.getByText(host.userAddress)).toBeVisible()
  await top.getByRole('button', { name: '现场视频' }).click()
  await expect(top).toHaveAttribute('data-path', `${area}/videoDetailList`)
  await app.back()

  // Without `exact` the name would be matched as a part, and other buttons containing 派单 would be
  // found too.
  await top.getByRole('button', { name: '派单', exact: true }).click()
  await expect(top).toHaveAttribute('data-path', `${area}/formapplication/dealwarnning`)
  await expect(top.getByText(host.userPlatid)).toBeVisible()
  await app.back()

  // The same button opened the order form a moment ago. Now the server says an order was already
  // sent, and the app must stay on the event and tell why.
  backend.force('form_api_findFormIdByEventIdApp', { code: 200, data: { isSend: 1 } })
  await top.getByRole('button', { name: '派单', exact: true }).click()
  await expect(page.getByText('已派过单，无需再次派单')).toBeVisible()
  await expect(top).toHaveAttribute('data-path', `${area}/eventhistory/details`)

  await top.getByRole('button', { name: /布撤防状态/ }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/index/defence')
})

test('a customer\'s alarm tells where it is, and shows the cameras of that place', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  // The second host of the account is chosen on purpose: a page that took the account's first host
  // in place of the event's would show the wrong address and ask for the wrong cameras.
  const host = backend.state.hosts.filter(({ accId }) => accId === '1001')[1]
  const event = { almevtid: '1', userid: host.userId, usrname: host.userName, usraddr: host.userAddress, evttype: '报警' }
  // The event is encoded twice because it is a parameter within a parameter. Reading `open` undoes
  // the outer layer; with a single one, signs such as & in the event would break up the page's own
  // path.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/eventhistory/details?almevtInfo=${encodeURIComponent(JSON.stringify(event))}`)}`)
  await expect(app.top.getByText(host.userAddress)).toBeVisible()
  await app.top.getByRole('button', { name: '点击查看' }).last().click()
  await expect(page.getByText('暂无录像')).toBeVisible()
  await app.top.getByRole('button', { name: '现场视频' }).click()
  // Proves on the request itself that the cameras belong to the host of the event. Until the call
  // is made the value is undefined, and the poll goes on.
  await expect.poll(() => backend.calls.findLast(({ method }) => method === 'configurationmgr_api_findright')?.params.user_id).toBe(host.userId)
  await expect(app.top).toHaveAttribute('data-path', `${area}/videoDetailList`)
})

test('a host is found by its filter and its name, shown on the map and called', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('manager')
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/user/user`)}`)
  const { top } = app
  const rows = top.locator('.paged-list button.host')
  await expect(rows).not.toHaveCount(0)
  await top.getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: '撤防中' }).click()
  await page.getByRole('button', { name: '上城工作区' }).click()
  await page.getByRole('button', { name: '完成' }).click()
  // The parameters of the latest search, or undefined when none was made. The fuller filter check
  // below therefore waits for the search started by 完成.
  const last = () => backend.calls.findLast(({ method }) => method === 'user_api_fuzzySearchUserBySortByDistance')?.params
  // 撤防中 is sent as `armstatus` 0 and 上城工作区 as area 504. The values are strings, also the page size
  // of 10.
  await expect.poll(last).toMatchObject({ armstatus: '0', workspaceid: '504', limit: '10' })
  await expect(rows.first()).toContainText('撤防')

  // A search looks among hosts of every state, in the same work areas.
  const host = backend.state.hosts.find(({ workspaceId, userArm, userContactsname2 }) => workspaceId === '504' && userArm === 1 && userContactsname2)!
  // This host is armed while the filter is still set to disarmed ones, so it is found only if the
  // search drops that state. The sent `armstatus` must be empty and the area must stay 504.
  await top.getByPlaceholder('请输入搜索').fill(host.userName)
  await top.getByPlaceholder('请输入搜索').press('Enter')
  await expect.poll(last).toMatchObject({ keyword: host.userName, armstatus: '', workspaceid: '504' })
  await rows.first().click()

  await expect(top.getByText(host.userPlatid)).toBeVisible()
  await top.getByRole('button', { name: '地图' }).click()
  await expect(top).toHaveAttribute('data-path', `${area}/user/map`)
  // A distance with two decimals, such as 1.25km. The figure itself is left open.
  await expect(top.getByText(/^\d+\.\d\dkm$/)).toBeVisible()
  await app.back()
  await top.getByRole('button', { name: '电话', exact: true }).click()
  // The host was picked for having a second contact, so both numbers have to be offered.
  await expect(top.getByRole('button', { name: host.userContactsphone })).toBeVisible()
  await expect(top.getByRole('button', { name: host.userContactsphone2 })).toBeVisible()
})

test('events of one host go on page by page after a failure, each once', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('manager')
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/user/historyInfo?userId=20001`)}`)
  const { top } = app
  // The first reading, with the filter the page opens with, has to be over before answers are
  // forced, or it would use one of them up.
  await expect(top.getByText('没有更多数据了')).toBeVisible()
  await top.getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: '重置' }).click()
  // Forced answers are used up in order, one for each call. The first page comes as usual after a
  // tiny delay, and the second page meets the 502.
  backend.force('event_api_getRelateEvent', { delay: 1 })
  backend.force('event_api_getRelateEvent', { status: 502 })
  await page.getByRole('button', { name: '确认' }).click()
  const rows = top.locator('article')
  await expect(rows).toHaveCount(10)
  // Reaching the end asks for the second page, which fails; the retry has to ask for that same
  // page and add ten rows to the ten already there.
  await top.locator('.paged-list').evaluate((list) => list.scrollTo(0, list.scrollHeight))
  await top.getByText('加载失败，点击重试').click()
  await expect(rows).toHaveCount(20)
  // Failed calls are filtered out. `start` counts pages and not rows, so the two good answers
  // belong to 0 and 1; a retry that skipped ahead would show '2', and one that began anew would
  // show '0' twice.
  const asked = backend.calls.filter(({ method, code }) => method === 'event_api_getRelateEvent' && code === 200).map(({ params }) => params.start)
  expect(asked.slice(-2)).toEqual(['0', '1'])
})

test('a site is found, tells why an action is blocked, and leads to the orders of its host', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('manager')
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${area}/user/networkList`)}`)
  const { top } = app
  // The site is chosen by its step, 502, at which 减装 is blocked while 加装 further down still opens
  // its page.
  const site = backend.state.sites.find(({ processNode }) => processNode === '502')!
  await top.getByPlaceholder('搜索网点编号/名称').fill(site.storeNo)
  await top.getByPlaceholder('搜索网点编号/名称').press('Enter')
  await top.getByRole('button', { name: site.storeName }).click()
  await top.getByRole('button', { name: '减装' }).click()
  await expect(top.getByText(/无法减装设备/)).toBeVisible()

  await top.getByRole('button', { name: '相关工单' }).first().click()
  await page.getByRole('button', { name: '巡检工单' }).click()
  await expect(top).toHaveAttribute('data-path', `${area}/xjform/xjform`)
  // The first step back returns to the dialog, still open over the site; the second closes it.
  // Without the second, the dialog would lie over 加装.
  await app.back()
  await expect(page.getByRole('dialog', { name: '选择工单类型' })).toBeVisible()
  await app.back()
  await top.getByRole('button', { name: '加装' }).click()
  await expect(top).toHaveAttribute('data-path', '/pages/operateCenter/devChange/addChange')
})
