/*
 * Walks through the application centre, once as a worker and once as a customer. The walks act on
 * the top page of the app and check the paths it reaches, while `backend.force` and
 * `backend.state` bring about failed or slow saves and a change from elsewhere.
 */
import { expect, test } from './app'

const area = '/pages/applicationCenter'

test('a worker opens an order list past the location consent, and hides two applications at once', async ({ app, backend, page }) => {
  await app.start({ stored: { locationPermission: 1 } })
  await app.logIn('patrol')
  await app.top.getByRole('button', { name: '应用中心' }).click()
  await app.top.getByRole('button', { name: '维修工单' }).click()
  // Refusing the consent still leads to the order list; the refusal is counted once in storage.
  await page.getByRole('button', { name: '不同意' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${area}/repairform/repairform`)
  expect(await app.stored('primissionRecord')).toMatchObject({ locationPrimissionRecord: { count: 1 } })
  await app.back()

  await app.top.getByRole('button', { name: '更多' }).click()
  backend.force('applicationmanagement_api_saveConfig', { code: 500, msg: '保存失败' })
  await app.top.getByRole('switch', { name: '巡检工单' }).click()
  await expect(page.getByText('保存失败')).toBeVisible()
  // A failed save must turn its switch back on, so none may be left off.
  await expect(app.top.getByRole('switch', { checked: false })).toHaveCount(0)
  // The same account on another phone.
  const { accId } = backend.state.accounts.find(({ accName }) => accName === 'patrol')!
  backend.state.tiles.get(accId)!.flat().find(({ name }) => name === '处警工单')!.appisshow = 0
  // The slow answer lets the second switch be tapped while the first save is still open. Three
  // switches must be off afterwards: the one changed in the back-end and the two tapped here, so
  // neither save may undo another change.
  backend.force('applicationmanagement_api_saveConfig', { delay: 400 })
  await app.top.getByRole('switch', { name: '业务工单' }).click()
  await app.top.getByRole('switch', { name: '派单历史' }).click()
  await expect(app.top.getByRole('switch', { checked: false })).toHaveCount(3)
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', `${area}/applicationCenter`)
  await expect(app.top.getByRole('button', { name: '派单历史' })).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '业务工单' })).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: '巡检工单' })).toBeVisible()

  await app.top.getByRole('button', { name: '联防圈' }).click()
  await page.getByRole('button', { name: '同意使用' }).click()
  await expect(app.top.frameLocator('iframe').getByRole('heading', { name: '联防圈' })).toBeVisible()
})

test("a customer's applications open without a question, devices lead to their settings", async ({ app }) => {
  await app.start()
  await app.logIn('customer')
  await app.top.getByRole('button', { name: '应用中心' }).click()
  await app.top.getByRole('button', { name: '回控应用' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/defence')
  await app.back()
  await app.top.getByRole('button', { name: '设备管理' }).click()
  // Picks a device by a run of six or more letters, digits or underscores in its button.
  await app.top.getByRole('button').filter({ hasText: /\w{6,}/ }).first().click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/index/videoSettings')
})
