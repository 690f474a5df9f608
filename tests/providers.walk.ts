/*
 * Follows a customer's application to a provider from the search to the withdrawal, and checks in
 * a second walk that a paged list does not block the finger. The first walk is one chain: its
 * steps work on the application that the earlier ones left in the backend. The provider's side is
 * played by writing to that application, trouble on the way by forced answers.
 */
import { expect, test } from './app'

// The first walk is a long one for a busy machine.
test.describe.configure({ timeout: 60_000 })

test('an application to a provider: refused entries, sent, returned, sent again, withdrawn', async ({ app, backend, page }) => {
  // The position is set before the app starts, as the cards are expected to show a distance in km.
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ longitude: 120.15, latitude: 30.27 })
  await app.start()
  await app.logIn('customer')
  const { top } = app
  await page.goto(`${backend.url}/?open=/pages/myInfo/chooseServiceProvide`)
  const cards = top.locator('.provider')
  await expect(cards.first()).toContainText('km')

  await top.getByRole('button', { name: '筛选' }).click()
  await page.getByRole('button', { name: '设备租赁', exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(cards.first()).toContainText('设备租赁')

  await top.getByPlaceholder('请输入搜索').fill('西溪卫士')
  await top.getByPlaceholder('请输入搜索').press('Enter')
  // Waits for the new result before the click, which could otherwise land on the first card of the
  // old list.
  await expect(cards.first()).toContainText('西溪卫士')
  await cards.first().click()
  await top.getByRole('button', { name: '申请开通' }).click()

  await top.getByPlaceholder('真实姓名').fill('陈美玲')
  await top.getByPlaceholder('身份证号码').fill('330106199001011234')
  await top.getByPlaceholder('联系电话').fill('12857110011')
  await top.getByRole('button', { name: '提交申请' }).click()
  await expect(top.getByText('电话格式不正确')).toBeVisible()
  await top.getByPlaceholder('联系电话').fill('13857110011')
  // Eight characters are refused; the same entry with a ninth goes through below.
  await top.getByPlaceholder(/用户编号/).fill('A1B2C3D4')
  await top.getByRole('button', { name: '提交申请' }).click()
  await expect(top.getByRole('alert')).toContainText('用户编号')
  await top.getByPlaceholder(/用户编号/).fill('A1B2C3D4E')
  await top.getByRole('button', { name: '提交申请' }).click()

  await expect(top.getByText('您的申请尚在审核中，请稍后查看')).toBeVisible()
  // This is the backend's own object, not a copy: the status and reason written to it below are
  // what the app reads on its next visit.
  const application = backend.state.applications.get('1001')!
  expect(application.applyContent).toMatchObject({ realName: '陈美玲', num: '330106199001011234', cellphone: '13857110011', userplid: 'A1B2C3D4E', remark: '' })

  Object.assign(application, { applyStatus: 3, applyReason: '证件号码有误' })
  await top.getByRole('tab', { name: '用户评价' }).click()
  await expect(top.getByText('没有相关数据')).toBeVisible()
  await page.goto(`${backend.url}/?open=/pages/myInfo/serviceProvideInfo%3Fservicespid=${application.servicespId}`)
  await expect(top.getByText('退回理由为证件号码有误')).toBeVisible()
  await top.getByRole('button', { name: '重新提交' }).click()
  // The form comes back filled in, so one changed number is all that the second try needs.
  await expect(top.getByPlaceholder('真实姓名')).toHaveValue('陈美玲')
  await top.getByPlaceholder('身份证号码').fill('330106199001011235')
  await top.getByRole('button', { name: '提交申请' }).click()
  await expect(top.getByText('您的申请尚在审核中，请稍后查看')).toBeVisible()
  expect(backend.calls.findLast(({ method }) => method === 'service_api_reSubmit')!.params).toMatchObject({ type: '2', num: '330106199001011235', typeUser: '1' })

  // Three withdrawals follow from the same dialog, which stays open after a failure. This one is
  // plainly refused.
  backend.force('servicesp_api_cancelServersp', { code: 500, msg: '稍后再试' })
  await top.getByRole('button', { name: '取消申请' }).click()
  const dialog = page.getByRole('alertdialog')
  await dialog.getByRole('button').last().click()
  await expect(page.getByText('稍后再试')).toBeVisible()
  // Nor does a server in trouble tell that there is no application.
  backend.force('servicesp_api_cancelServersp', { drop: true })
  // The withdrawal gets no answer and the question about the status fails too, so the app can only
  // say that the outcome is open.
  backend.force('servicesp_api_applyServerspStatus', { code: 500, msg: '系统繁忙' })
  await dialog.getByRole('button').last().click()
  await expect(page.getByText('尚未确认是否取消成功')).toBeVisible()
  // This time the withdrawal takes effect: the app returns to the list of providers and the
  // backend holds no application.
  backend.force('servicesp_api_cancelServersp', { lost: true })
  await dialog.getByRole('button').last().click()
  await expect(top).toHaveAttribute('data-path', /chooseServiceProvide$/)
  expect(backend.state.applications.size).toBe(0)
})

test('a list under the tabs can be scrolled up again, on a page that is pulled down', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  await page.goto(`${backend.url}/?open=/pages/myInfo/serviceProvideInfo%3Fservicespid=301`)
  await app.top.getByRole('tab', { name: '用户评价' }).click()
  await expect(app.top.getByText('林国栋').first()).toBeVisible()
  const stopped = await app.top.locator('.paged-list').evaluate((list) => {
    // Scrolled down first, so that there is something above to scroll back to.
    list.scrollTop = 200
    // dispatchEvent returns false when a listener called preventDefault, so the negation gives
    // true for a blocked touch. Without cancelable the call would have no effect and the check
    // would prove nothing. The finger moves down from 300 to 380, the same way a page is pulled.
    const touch = (type: string, clientY: number) =>
      !list.dispatchEvent(new TouchEvent(type, { touches: [new Touch({ identifier: 1, target: list, clientX: 100, clientY })], bubbles: true, cancelable: true }))
    return [touch('touchstart', 300), touch('touchmove', 340), touch('touchmove', 380)]
  })
  expect(stopped).toEqual([false, false, false])
})
