import { expect, test } from './app'
import { beNativePhone } from './nativePhone'

test('an installed app needs no invitation from the server: signing in, pictures and push go through the phone', async ({ app, page, backend }) => {
  const picture = `data:image/png;base64,${(await page.screenshot()).toString('base64')}`
  const granted = () => ({ camera: 'granted', photos: 'granted' })
  await beNativePhone(page, {
    PushModule: { start: () => undefined, registrationId: () => ({ id: 'native-7' }) },
    Camera: { checkPermissions: granted, requestPermissions: granted, pickImages: () => ({ photos: [{ webPath: picture }] }) },
  })
  await app.start()
  await app.logIn('manager')
  expect(backend.calls.find(({ method }) => method === 'account_api_login')!.params.pushid).toBe('native-7')

  // The phone's own module delivers as the browser's stream does.
  const order = backend.state.orders.find(({ kind, record }) => kind.formtype === '3' && record.repairs_currentrole === '1003')!
  await page.evaluate((message) => (window as never as Record<string, (event: unknown) => void>)['PushModule.tapped']!(message), { msgType: '7', formId: order.id })
  await expect(app.top).toHaveAttribute('data-path', '/pages/applicationCenter/repairform/repairDetails')

  await page.goto(`${backend.url}/?open=${encodeURIComponent('/pages/developer/controls?only=pictures')}`)
  const field = app.top.locator('[data-state=order]')
  await field.getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('menuitem', { name: '从手机相册选择' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '同意使用' }).click()
  await app.top.getByRole('button', { name: '上传', exact: true }).click()
  await expect(field.getByRole('button', { name: '图片3', exact: true }).locator('img')).toHaveAttribute('src', /kms/)
})
