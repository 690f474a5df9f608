/*
 * Checks the app's own consent questions, the phone's permissions, signing in on site and choosing
 * a place on the map. The tests open a developer page that shows one section of controls, and read
 * the outcome from its output element or from the app's storage. The browser's permissions and
 * position are set through the context, separately from the app's consent, so either can refuse
 * while the other allows.
 */
import gcoord from 'gcoord'
import { expect, test } from './app'

/**
 * The inner path carries its own query and is therefore encoded as a whole.
 */
const controls = (section: string, os = 'android') => `/?os=${os}&open=${encodeURIComponent(`/pages/developer/controls?only=${section}`)}`

/** Where the phone stands, told on the Chinese map, north of the sample host. */
const north = (degrees: number) => {
  // The browser reports WGS84 while the host's position is given in GCJ02. Without the conversion
  // the shift between the two systems, often hundreds of metres, would spoil the expected
  // distances.
  const [longitude, latitude] = gcoord.transform([120.1551, 30.2741 + degrees], gcoord.GCJ02, gcoord.WGS84)
  return { longitude: longitude!, latitude: latitude! }
}

test('a feature asks for consent until it is given, then never again', async ({ app, page, backend, context }) => {
  // With the browser's permission granted, the app's own question is the one thing left that can
  // stop the feature.
  await context.grantPermissions(['geolocation'])
  await app.start()
  await page.goto(backend.url + controls('permissions'))
  const open = page.getByRole('button', { name: '打开工单页面' })
  const answer = page.locator('output')

  await open.click()
  await expect(page.getByRole('alertdialog')).toContainText('【工单】需要您开启并授权汐棠云使用以下系统权限')
  await page.getByRole('button', { name: '不同意' }).click()
  await expect(answer).toHaveText('工单页面')
  // A refusal is not stored as an answer, which is why the next tap asks again.
  expect(await app.stored('locationPermission')).toBeNull()

  await open.click()
  await page.getByRole('button', { name: '同意使用' }).click()
  // Polled, because the value is written some time after the tap.
  await expect.poll(() => app.stored('locationPermission')).toBe(1)
  await open.click()
  await expect(page.getByRole('alertdialog')).toHaveCount(0)

  const { locationPrimissionRecord } = await app.stored('primissionRecord') as any
  // One refusal and one consent; the third tap asked nothing and so added no entry.
  expect(locationPrimissionRecord.count).toBe(2)
  expect(locationPrimissionRecord.record.map((entry: any) => entry.operate)).toEqual(['拒绝使用位置信息权限', '允许使用位置信息权限1次'])
})

test('what the phone refused earlier stops only the features that need it', async ({ app, page, backend, context }) => {
  // Whatever is not granted here is blocked.
  await context.grantPermissions(['clipboard-read'])
  // The zeros are the phone's earlier refusals, the numbered flags the consent given for single
  // features. With both present no question appears, and the outcome depends on the phone alone.
  const given = { permissionCamera: 0, permissionCamera4: true, permissionCamera5: true, locationPermission: 0, locationPermission3: true, locationPermission1: true }
  await app.start({ stored: given })
  await page.goto(backend.url + controls('permissions'))
  // Both refusals are in storage, yet two of the four features go on: a refusal holds back a
  // feature that cannot work without the permission, not every one that would use it.
  for (const [feature, goesOn] of [['scanDevice', false], ['maintenanceAddress', false], ['designAddress', true], ['dispatchAddress', true]]) {
    await page.getByRole('button', { name: String(feature), exact: true }).click()
    await expect(page.locator('output')).toHaveText(`${feature} ${goesOn}`)
  }

  await page.getByRole('button', { name: 'watermarkCamera' }).click()
  await expect(page.getByText('请在手机设置中允许使用相机')).toBeVisible()
  await context.grantPermissions(['camera'])
  await page.getByRole('button', { name: 'scanDevice' }).click()
  // The stored zero is not final: as soon as the phone allows the camera, the same button that
  // gave false gives true.
  await expect(page.locator('output')).toHaveText('scanDevice true')
})

test('signing in within and beyond 300 metres', async ({ app, page, backend, context }) => {
  await context.grantPermissions(['geolocation'])
  // A degree of latitude is about 111.2 km, so 0.002 degrees are some 222 metres, reported below
  // as 220.
  await context.setGeolocation(north(0.002))
  await app.start()
  await page.goto(backend.url + controls('places'))
  const card = page.getByRole('dialog', { name: '签到' })
  const answer = page.locator('output')

  await page.getByRole('button', { name: '现场签到' }).click()
  await page.getByRole('button', { name: '不同意' }).click()
  await expect(page.getByText('位置获取失败，请同意获取定位权限')).toBeVisible()
  // Without consent there is no position, so the card must not stay open.
  await expect(card).toHaveCount(0)

  await page.getByRole('button', { name: '现场签到' }).click()
  await page.getByRole('button', { name: '同意使用' }).click()
  await expect(card).toContainText('浙江省杭州市')
  // 220 metres lie within the 300, so there is no warning.
  await expect(card).not.toContainText('您所处的位置离主机')
  await card.getByRole('button', { name: '签到', exact: true }).click()
  await expect(answer).toContainText('"distance":220')

  // 0.011 degrees are about 1223 metres, reported as 1220 and beyond the limit.
  await context.setGeolocation(north(0.011))
  await page.getByRole('button', { name: '再次签到' }).click()
  await expect(card).toContainText('此工单已签到')
  await expect(card).toContainText('您所处的位置离主机1220米')
  // Distance warns but does not forbid; signing in again still goes through and records 1220.
  await card.getByRole('button', { name: '重新签到' }).click()
  await expect(answer).toContainText('"distance":1220')
  const log = await app.stored('primissionRecord') as any
  expect(log.locationPrimissionRecord.count).toBe(4)
})

test('a place is chosen on the map, and the phone found again', async ({ app, page, backend, context }) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation(north(0))
  await app.start()
  await page.goto(backend.url + controls('places'))
  await page.getByRole('button', { name: '地图选点' }).click()
  const picker = page.getByRole('dialog', { name: '地图选点' })
  const footer = picker.locator('footer')
  await expect(footer).toContainText('浙江省')
  await expect(picker.locator('.leaflet-tile-loaded').first()).toBeVisible()
  // The picker has slid into its place.
  await picker.getByRole('button', { name: '回到我的位置' }).click({ trial: true })
  const first = await footer.innerText()
  await page.mouse.move(200, 500)
  await page.mouse.down()
  // Moved in eight steps, so that the map receives a real drag and not a single jump.
  await page.mouse.move(120, 380, { steps: 8 })
  await page.mouse.up()
  await expect(footer).not.toHaveText(first)
  await picker.getByRole('button', { name: '回到我的位置' }).click()
  // The address found at the start must return, which shows that the map went back to the phone's
  // position.
  await expect(footer).toHaveText(first)
  const address = (await footer.innerText()).trim()
  await picker.getByRole('button', { name: '确定' }).click()
  await expect(page.locator('output')).toContainText(`"address":"${address}"`)
})
