/*
 * Walks through the electronic map, its search, the tracks of workers, the joint-defence web page
 * and the map for visitors. The map's markers are not addressed by name here, so the first test
 * places them by forced coordinates and taps at computed points. Where the map stands is read from
 * the parameters of its last query for what is nearby, which `lastQuery` fetches from the
 * backend's log. The backend's state is also changed directly, to show that an open card follows
 * the server.
 */
import { setArm } from '../backend/areas/arming'
import type { Backend } from '../backend/server'
import { expect, test } from './app'

/**
 * Stored before the start so that the map opens at once. With `locationPermission2` set to false
 * it offers 重新授权 instead, as a test below shows.
 */
const settled = { mapAndOperateMode: '1', locationPermission: 1, locationPermission1: true, locationPermission2: true }
const nearest = 'emap_app_queryNearestUserAndAccountByGps'
const folder = '/pages/defenseCircle'

test.use({ permissions: ['geolocation'], geolocation: { latitude: 30.2765, longitude: 120.1565 } })

/**
 * Undefined until the map has asked once, so callers poll before they read from it.
 */
const lastQuery = (backend: Backend) => backend.calls.findLast(({ method }) => method === nearest)?.params

test('the nearest worker is found and called; an order for a host begins on its card', async ({ app, backend, page }) => {
  await app.start({ stored: settled })
  await app.logIn('dispatcher')
  // Four armed hosts with different parts: one alone, two sharing a place, and one without a
  // position.
  const [host, other, under, nowhere] = backend.state.hosts.filter(({ userArm }) => userArm === 1)

  await app.top.getByRole('button', { name: '电子地图' }).click()
  // An empty `type` stands for no filter; after 巡逻员 is tapped the map asks for `[0]`.
  await expect.poll(() => lastQuery(backend)).toMatchObject({ type: [], limit: 100 })
  // The app's own query gives the middle of the map, and the markers are placed relative to it.
  const { gps_x: x, gps_y: y } = lastQuery(backend)!
  const at = (across: number) => ({ gps_x: String(Number(x) + across), gps_y: String(y) })
  // A hundredth of a degree is 466 px wide here.
  const rows = [{ id: '1004', type: 0, ...at(0) }, { id: host!.userId, type: 1, ...at(0.0015) }, { id: other!.userId, type: 1, ...at(-0.0015) }, { id: under!.userId, type: 1, ...at(-0.0015) }, { id: nowhere!.userId, type: 1, gps_x: null }]
  // The worker stands in the middle, one host 0.0015 degrees to the right and two together as far
  // to the left. The host whose `gps_x` is null must not stop the others from being drawn. `times`
  // keeps the answer in place for repeated searches.
  backend.force(nearest, { code: 200, data: rows, times: 20 })
  await app.top.getByRole('button', { name: '巡逻员', exact: true }).click()
  await expect.poll(() => lastQuery(backend)?.type).toEqual([0])
  // The button is ready again once the search is over, so the markers can be tapped.
  await expect(app.top.getByRole('button', { name: '搜索附近' })).toBeEnabled()

  const map = (await app.top.getByRole('application', { name: '地图' }).boundingBox())!
  // 466 px for a hundredth of a degree make 46,600 for a whole one; 0.0015 degrees thus lie about
  // 70 px from the middle.
  const tap = (across: number) => page.touchscreen.tap(map.x + map.width / 2 + across * 46_600, map.y + map.height / 2)
  const card = app.top.locator('section.card')
  await tap(0)
  await expect(card).toContainText('王小军')
  await expect(card).toContainText('武林工作区,西湖工作区,上城工作区')

  // The answer for the first of two quick taps comes last.
  backend.force('emap_api_getPatrolmanOrUser', { delay: 900 })
  // The delayed answer falls to this tap on the left; the tap on the right follows at once and is
  // answered first.
  await tap(-0.0015)
  await tap(0.0015)
  await expect(card).toContainText(host!.userName)
  // Longer than the delay of 900 ms, so the late answer has arrived when the card is checked
  // again. It must not replace the host tapped last.
  await page.waitForTimeout(1000)
  await expect(card).toContainText(host!.userName)
  await expect(card).toContainText('布防中')

  // Of two hosts at one place a further tap opens the other.
  await tap(-0.0015)
  await expect(card).toContainText(other!.userName)
  // Sets the two taps apart, so that the second counts as a further tap on the same place.
  await page.waitForTimeout(500)
  await tap(-0.0015)
  await expect(card).toContainText(under!.userName)
  await tap(0.0015)

  await card.getByRole('button', { name: host!.userName }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/applicationCenter/user/userDetails')
  // The card must still be open after the return, since the order is begun from it.
  await app.back()
  await card.getByRole('button', { name: '派单' }).click()
  await expect(app.top).toHaveAttribute('data-path', /dealwarnning$/)
  await expect(app.top.getByText(host!.userPlatid)).toBeVisible()
})

test('the way back leads to where the user is now, and the map goes with the consent', async ({ app, backend, page, context }) => {
  await app.start({ stored: settled })
  await app.logIn('dispatcher')
  await app.top.getByRole('button', { name: '电子地图' }).click()
  await expect.poll(() => lastQuery(backend)).toBeTruthy()
  const before = Number(lastQuery(backend)!.gps_x)
  // Moves the phone a tenth of a degree east. The latitude stays, so `gps_x` alone tells the way
  // covered.
  await context.setGeolocation({ latitude: 30.2765, longitude: 120.2565 })
  await app.top.getByRole('button', { name: '回到我的位置' }).click()
  // The map may still be moving when it is first asked, so each round searches again and reads the
  // latest query. A tenth of a degree times 100 gives 10, and rounding absorbs small deviations.
  await expect.poll(async () => {
    await app.top.getByRole('button', { name: '搜索附近' }).click()
    return Math.round((Number(lastQuery(backend)!.gps_x) - before) * 100)
  }).toBe(10)

  await app.top.getByRole('button', { name: '个人中心' }).click()
  // The consent is withdrawn in the storage while another tab is shown; the map has to look at it
  // again when it comes back.
  await page.evaluate(() => localStorage.setItem('locationPermission2', 'false'))
  await app.top.getByRole('button', { name: '电子地图' }).click()
  await expect(app.top.getByRole('button', { name: '重新授权' })).toBeVisible()
})

test('what the search finds moves the map there and opens its card, whatever the filter shows', async ({ app, backend }) => {
  await app.start({ stored: settled })
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '电子地图' }).click()
  // With only workers shown, a host found by the search must still get its card.
  await app.top.getByRole('button', { name: '巡逻员', exact: true }).click()
  const host = backend.state.hosts.find(({ userArm, workspaceId }) => userArm === 0 && workspaceId === '504')!
  await app.top.getByRole('button', { name: '搜索巡逻员或者主机' }).click()
  await app.top.getByRole('searchbox').fill('欧阳')
  await app.top.getByRole('searchbox').press('Enter')
  await app.top.getByRole('button', { name: /欧阳若兰/ }).click()
  // Tapping this person leaves the search open, while the host below leads to the map.
  await expect(app.top).toHaveAttribute('data-path', `${folder}/search`)

  await app.top.getByRole('searchbox').fill(host.userName)
  await app.top.getByRole('searchbox').press('Enter')
  await app.top.getByRole('button', { name: host.userAddress }).first().click()
  await expect(app.top).toHaveAttribute('data-path', `${folder}/electronicMap`)
  const card = app.top.locator('section.card')
  await expect(card).toContainText(host.userAddress)
  await expect(card).toContainText('撤防中')

  // Armed from elsewhere while its record lay over the map: the card knows it as well as the marker.
  await card.getByRole('button', { name: host.userName }).click()
  // Changes the server directly, without a message to the app. The card still has to show the new
  // state after the way back.
  setArm(backend.state, host.devId, true, '店长')
  await app.back()
  await expect(card).toContainText('布防中')

  // The map stands there: what lies around is now asked for from there.
  await card.getByRole('button', { name: '关闭' }).click()
  // Closing the card leaves the map where the search had put it. Before a query exists the
  // difference is not a number, the comparison is false and the poll goes on.
  await expect.poll(async () => {
    await app.top.getByRole('button', { name: '搜索附近' }).click()
    return Math.abs(Number(lastQuery(backend)?.gps_x) - Number(host.userGpsx)) < 0.0001
  }).toBe(true)
})

test('a notice leads to the records of a worker and the track around one; another time is chosen freely', async ({ app, backend, page }) => {
  await app.start({ stored: settled })
  await app.logIn('dispatcher')
  backend.push('dispatcher', { msgType: '12', name: '王小军', workspaceName: '武林工作区', accId: '1004' }, { tapped: true })
  await expect(app.top).toHaveAttribute('data-path', `${folder}/RegionalRecordList`)
  const asked: URLSearchParams[] = []
  // Collects the parameters of each track request from here on, so their number and time spans can
  // be compared.
  page.on('request', (request) => void (request.url().includes('/phone/track') && asked.push(new URL(request.url()).searchParams)))
  await app.top.locator('.record').first().click()
  await expect(app.top.getByText('跨区详情')).toBeVisible()
  // The track opened from a record has a fixed time, so there is nothing to reset.
  await expect(app.top.getByRole('button', { name: '重置' })).toHaveCount(0)
  // Exactly one request, spanning 30 minutes or 1,800,000 ms. A second one would make the list
  // longer and fail.
  await expect.poll(() => asked.map((query) => Number(query.get('to')) - Number(query.get('from')))).toEqual([30 * 60_000])

  await app.back()
  await app.back()
  await app.top.getByRole('button', { name: '电子地图' }).click()
  await app.top.getByRole('button', { name: '搜索巡逻员或者主机' }).click()
  await app.top.getByRole('searchbox').fill('王小军')
  await app.top.getByRole('searchbox').press('Enter')
  await app.top.getByRole('button', { name: '轨迹查看' }).click()
  await app.top.getByRole('button', { name: /近1h/ }).click()
  await expect.poll(() => asked.length).toBe(2)
  // From now on the server has no track to give. The two requests before were answered as usual.
  await page.route('**/phone/track**', (route) => route.fulfill({ body: '[]' }))
  await app.top.getByRole('button', { name: '选择开始时间' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('暂无轨迹')).toBeVisible()
  // Two requests before and one for the chosen time make three. This check does not retry, so it
  // waits behind the message that the third answer brings up.
  expect(asked).toHaveLength(3)
})

test('the joint-defence circle goes back within its web page', async ({ app }) => {
  await app.start({ stored: settled })
  await app.logIn('customer')
  await app.top.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '联防圈' }).click()
  const web = app.top.frameLocator('iframe')
  await expect(web.getByText('正在显示您附近的联防成员。')).toBeVisible()
  const back = app.top.getByRole('button', { name: '返回' })
  // The web page stands at its beginning and has nowhere to go back to. The button appears after
  // the link is followed and goes again on the return.
  await expect(back).toHaveCount(0)
  await web.getByRole('link').click()
  await expect(web.getByRole('heading', { name: '联防圈说明' }).first()).toBeVisible()
  await back.click()
  await expect(web.getByText('正在显示您附近的联防成员。')).toBeVisible()
  await expect(back).toHaveCount(0)
})

test('a visitor\'s map asks nothing of the server or the phone', async ({ app, backend, page }) => {
  await app.start()
  await page.goto(`${backend.url}/?open=/pages/browseMode/map/map`)
  // The app may have made calls while starting; those are left out, and the last check looks at
  // what was asked from here on.
  const before = backend.calls.length
  await app.top.getByRole('button', { name: '搜索附近' }).click()
  await expect(page.getByText('请登录后重试')).toBeVisible()
  await app.top.getByRole('button', { name: /布防状态/ }).click()
  await app.top.getByRole('button', { name: '已布防' }).click()
  // The chosen state shows in the button's name, although no map query may be sent for it.
  await expect(app.top.getByRole('button', { name: '布防状态：已布防' })).toBeVisible()
  await app.top.getByRole('button', { name: '回到我的位置' }).click()
  // Stands after the three actions, so that a query made by any of them would be in the log.
  expect(backend.calls.slice(before).filter(({ method }) => method.startsWith('emap'))).toEqual([])
})
