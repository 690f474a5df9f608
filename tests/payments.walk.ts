/*
 * Walks through contract and scattered payments, invoices and money confirmations against a
 * backend whose state the tests read and change directly. A test usually picks or alters a record
 * first, opens the page by a tile or a link, and then compares what the screen says with the calls
 * the backend received. Forced failures make answers vanish, so that the recovery can be checked
 * to send nothing twice. Backend amounts are in cents, while the screen shows yuan.
 */
import { expect, test, type App } from './app'
import type { Backend } from '../backend/server'

const centre = '/pages/operateCenter'

async function openTile(app: App, tile: string) {
  await app.start({ stored: { mapAndOperateMode: '1' } })
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '运营中心' }).click()
  await app.top.getByRole('button', { name: new RegExp(tile) }).click()
}

/** An order of 1200 whose customer has 300 to deduct, opened from the list. */
async function openOrder(app: App, { state }: Backend) {
  // The backend's data must hold an unpaid order of C1021; the assertion at the end hides a
  // missing one from the type checker, and the next line would then throw.
  const order = state.contractOrders.find(({ customerNo, paymentNo }) => customerNo === 'C1021' && !paymentNo)!
  // Set before the list is loaded, so the page reads it: 120000 cents are shown as ￥1200. This is
  // the backend's own object, which lets a caller read its paymentNo after paying.
  order.amount = 120000
  await openTile(app, '合同付款')
  await app.top.getByPlaceholder('输入网点名称搜索').fill(state.sites.find(({ storeNo }) => storeNo === order.storeNo)!.storeName)
  await app.top.getByPlaceholder('输入网点名称搜索').press('Enter')
  await app.top.getByRole('button', { name: order.storeNo }).click()
  await expect(app.top.getByText('合计：￥1200')).toBeVisible()
  return order
}

/** The button rests for a while after a tap. */
const payOnceReady = (app: App) => expect(async () => {
  // Once a payment has gone through the button may have left, so a further round must not insist
  // on it. The double tap checks that an impatient user still pays once, and the short timeout
  // hands a resting button over to the next round.
  if (await button(app, '提交订单').isVisible()) await button(app, '提交订单').dblclick({ timeout: 500 })
  await expect(app.top.getByText('提交成功！')).toBeVisible({ timeout: 1000 })
}).toPass()

/**
 * Lists the parameters of every recorded call of a method, in order. Calls whose answer is forced
 * to get lost or whose request is dropped count too, which is what makes the length checks below
 * meaningful.
 */
const sent = ({ calls }: Backend, method: string) => calls.filter((call) => call.method === method).map(({ params }) => params)
const button = (app: App, name: string) => app.top.getByRole('button', { name, exact: true })

test('an order is paid with a deduction, and its invoice applied for', async ({ app, page, backend }) => {
  await openOrder(app, backend)
  const deduction = app.top.getByLabel('本次使用抵扣额')
  // One cent above the 300 that can be deducted, the smallest excess there is.
  await deduction.fill('300.01')
  // Refused by the tap that would have paid, it isn't paid without either.
  await button(app, '提交订单').dblclick()
  await expect(page.getByText('输入抵扣额不能大于300')).toBeVisible()
  // The refused value is cleared instead of being cut down to 300, and the sum goes back to the
  // full 1200.
  await expect(deduction).toHaveValue('0.00')
  await expect(app.top.getByText('合计：￥1200')).toBeVisible()

  await deduction.fill('300')
  // Leaving the field settles the value: 1200 less 300 gives 900.
  await deduction.blur()
  await expect(app.top.getByText('合计：￥900')).toBeVisible()
  // Touched again and left alone, it stays right.
  await deduction.focus()
  await deduction.blur()
  await payOnceReady(app)
  // An array pattern must also match in length, so this proves a single payment in spite of the
  // double taps. The deduction travels as text with two decimals, the remaining sum as a number in
  // yuan.
  expect(sent(backend, 'storefront_app_paymentOrders')).toMatchObject([{ offsetAmount: '300.00', amount: 900, payMethod: 'offlinePay' }])

  await button(app, '查看详情').click()
  await button(app, '申请开票').click()
  await app.top.getByLabel('手机号').fill('13857120301')
  await app.top.getByLabel('备注').fill('按合同名称开票')
  await button(app, '申请开票').click()
  // Tapped twice on purpose; the count at the end of the test expects one application.
  await page.getByRole('alertdialog').getByRole('button', { name: '提交' }).dblclick()
  await button(app, '查看详情').click()
  await expect(app.top.locator('.invoice .done')).toHaveText(/申请开票/)
  // Going back must show the payment as it is now, with its button leading to the invoice instead
  // of applying for one.
  await app.back()
  await expect(button(app, '开票详情')).toBeVisible()
  expect(sent(backend, 'storefront_app_confirmTaxApply')).toHaveLength(1)
})

test('a balance that was used up meanwhile is told once, and the sum without it is shown before it is paid', async ({ app, page, backend }) => {
  await openOrder(app, backend)
  await app.top.getByLabel('本次使用抵扣额').fill('300')
  await app.top.getByLabel('本次使用抵扣额').blur()
  await expect(app.top.getByText('合计：￥900')).toBeVisible()
  // 1000 cents are ￥10. The page has already worked out 900 from the old balance and cannot know
  // of the change until the backend refuses the payment.
  backend.state.balances.set('C1021', 1000)
  await button(app, '提交订单').click()
  // The refusal brings the new balance onto the page, but the field still holds 300.
  await expect(app.top.getByText('可用抵扣额：￥10')).toBeVisible()
  // The button may still be resting from the first tap, so tapping is repeated until the message
  // about the limit appears.
  await expect(async () => {
    await button(app, '提交订单').click({ timeout: 500 })
    await expect(page.getByText('输入抵扣额不能大于10')).toBeVisible({ timeout: 500 })
  }).toPass()
  await expect(app.top.getByText('合计：￥1200')).toBeVisible()
  // Just the first tap reached the backend. The later one was stopped on the page, since 300
  // exceeds the 10 it knows by now, and the user sees 1200 before paying that sum.
  expect(sent(backend, 'storefront_app_paymentOrders')).toHaveLength(1)
})

test('a payment whose answer got lost is looked for, never made twice', async ({ app, backend }) => {
  const order = await openOrder(app, backend)
  // Here the backend does make the payment and its answer is what disappears. Dropping the query
  // as well keeps the page from settling the matter by itself, so it has to admit that the result
  // is open.
  backend.force('storefront_app_paymentOrders', { lost: true })
  backend.force('uniform_query', { drop: true })
  await button(app, '提交订单').click()
  await expect(app.top.getByText(/结果尚未确认/)).toBeVisible()
  // Read from the backend's own order, which was paid although the page does not know it yet.
  expect(order.paymentNo).not.toBe('')
  // The same button is tapped again, but now the query gets through and finds the earlier payment,
  // so the count below stays at one.
  await payOnceReady(app)
  expect(sent(backend, 'storefront_app_paymentOrders')).toHaveLength(1)
  await button(app, '查看详情').click()
  await expect(app.top.getByText(order.paymentNo)).toBeVisible()
})

test('a customer pays by the code, after giving up once', async ({ app, page, backend, context }) => {
  await openTile(app, '合同付款')
  await app.top.getByRole('tab', { name: '已提交' }).click()
  // Needs a contract payment that still waits for its money by this method; any other status would
  // not offer the code.
  const payment = backend.state.payments.find(({ paymentMethod, status, paymentType }) => paymentMethod === 'wxPay' && status === 'wait' && paymentType === 'contract')!
  // Ties the payment to the customer whose name is tapped in the list below.
  payment.customerNo = 'C1021'
  // The search box takes a payment number as well as the name of a site.
  await app.top.getByPlaceholder('输入网点名称搜索').fill(payment.paymentNo)
  await app.top.getByPlaceholder('输入网点名称搜索').press('Enter')
  await app.top.getByRole('button', { name: '林记餐饮管理有限公司' }).click()
  // No invoice before the money.
  await expect(app.top.getByRole('button', { name: /开票/ })).toHaveCount(0)
  await button(app, '在线收款').click()
  const code = page.getByRole('dialog', { name: '在线收款' })
  await expect(code.getByRole('img', { name: '二维码' })).toBeVisible()

  // A second tab plays the customer's phone. It opens the payment with its number and key, without
  // going through the app.
  const phone = await context.newPage()
  await phone.goto(`${backend.url}/web/pay?no=${payment.paymentNo}&key=${payment.key}`)
  await phone.getByText('放弃支付').click()
  // Closes the code but stays on the payment, which then has to say that no result has come in.
  await app.back()
  await expect(code).toHaveCount(0)
  await expect(app.top.getByText('尚未收到付款结果')).toBeVisible()
  // Giving up was not final: the same tab can still pay, and the app learns of it by asking again.
  await phone.getByText('确认支付').click()
  await expect(phone.getByText('支付成功')).toBeVisible()
  await app.top.getByRole('button', { name: '重新查询' }).click()
  await expect(button(app, '已完成付款')).toBeVisible()
  // On a waiting payment this corner holds the button that leads to 取消订单, so a paid one can no
  // longer be cancelled from here.
  await expect(app.top.locator('.bar .right button')).toHaveCount(0)
  await expect(button(app, '申请开票')).toBeVisible()
})

test('a paper invoice goes to an address, and is applied for once though its answer got lost', async ({ app, page, backend }) => {
  // The payment must be paid and have no invoice yet, or the form would have nothing to apply for.
  const payment = backend.state.payments.find(({ paymentMethod, status, taxApply }) => paymentMethod === 'wxPay' && status === 'payment' && !taxApply)!
  payment.customerNo = 'C1021'
  await openTile(app, '合同付款')
  // The inner path has a query of its own, so it is encoded whole; otherwise its question mark and
  // equals sign would mix with those of the outer address.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/pay/applyOnlineInvoicePaper?paymentNo=${payment.paymentNo}`)}`)
  await app.top.getByRole('button', { name: /地区/ }).click()
  // Province, city and district are tapped in this order, from the largest area to the smallest.
  for (const name of ['浙江省', '杭州市', '西湖区']) await page.getByRole('button', { name }).click()
  await app.top.getByLabel('详细地址').fill('文三路478号')
  await app.top.getByLabel('收件人姓名').fill('林晓燕')
  await app.top.getByLabel('手机号').fill('13857120301')
  // Set right before the tap: the application is made, its answer vanishes, and the page must
  // still reach its success message without applying again.
  backend.force('storefront_app_confirmTaxApply', { lost: true })
  await button(app, '申请开票').click()
  await expect(app.top.getByText('申请开票成功！')).toBeVisible()
  expect(sent(backend, 'storefront_app_confirmTaxApply')).toMatchObject([{ invoiceProvince: '浙江省', invoiceCity: '杭州市', invoiceDistrict: '西湖区', invoiceStreet: '' }])
})

test('a payment that is given up owes its order again', async ({ app, page, backend }) => {
  const order = await openOrder(app, backend)
  await button(app, '提交订单').click()
  await expect(app.top.getByText('提交成功！')).toBeVisible()
  await app.back()
  // The list has kept its search, and the one order it was narrowed to has moved to the submitted
  // ones.
  await expect(app.top.getByText(/没有找到/)).toBeVisible()
  await app.top.getByRole('tab', { name: '已提交' }).click()
  // Relies on the new payment standing first among those of the same customer.
  await app.top.getByRole('button', { name: '林记餐饮管理有限公司' }).first().click()
  await app.top.locator('.bar .right button').click()
  await page.getByText('取消订单', { exact: true }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // Cancelling must lead back to the list, not leave the user on a payment that no longer holds.
  await expect(app.top).toHaveAttribute('data-path', `${centre}/toBePaidList`)
  await app.top.getByRole('tab', { name: '待提交' }).click()
  await expect(app.top.getByRole('button', { name: order.storeNo })).toBeVisible()
})

test('a scattered payment is reckoned in cents, looked at once more, and made once', async ({ app, page, backend }) => {
  await openTile(app, '零星收款')
  await button(app, '新建').click()
  // Sites are offered as buttons, everything else as radios, and both in a dialog. The first match
  // is taken because a name may occur more than once.
  const choose = async (field: string, name: string | RegExp) => {
    await app.top.getByRole('button', { name: new RegExp(`^${field}`) }).click()
    await page.getByRole('dialog').getByRole(field === '网点编号' ? 'button' : 'radio', { name }).first().click()
  }
  await choose('网点编号', /HZ2024002/)
  await choose('签约客户名称', '林记餐饮管理有限公司')
  await choose('签约公司', /安平/)
  await app.top.getByRole('radio', { name: '安装调试费' }).click()
  // In cents this is 10010 less 20, so 9990 or ￥99.9. Subtracting the same numbers as
  // floating-point yuan gives 99.89999999999999.
  await app.top.getByLabel('付款金额').fill('100.10')
  await app.top.getByLabel('使用抵扣额').fill('0.20')
  await expect(app.top.getByText('合计：￥99.9')).toBeVisible()
  // Neither the answer nor what became of it arrives, and the app ends.
  backend.force('storefrontPayment_app_scatterPaymentCommit', { lost: true })
  await button(app, '提交订单').click()
  const confirm = page.getByRole('alertdialog').getByRole('button', { name: '提交' })
  await expect(confirm).toBeVisible()
  // Set once the confirmation is open, so that the failure falls on a query made after the
  // confirming tap.
  backend.force('storefront_app_queryPaymentList', { drop: true })
  await confirm.dblclick()
  await expect(page.getByText('没有收到答复，尚未确认是否提交成功')).toBeVisible()
  // Loading the address anew ends the running app, so whatever it knows about the open payment
  // must come from storage or the backend.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/toBePaidListQVFK`)}`)
  await button(app, '新建').click()
  // Opening a new form is what settles the earlier payment; the user is told, and the form starts
  // blank instead of offering the same sum again.
  await expect(page.getByText('网点HZ2024002的收款已提交成功')).toBeVisible()
  await expect(app.top.getByLabel('付款金额')).toHaveValue('')
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/toBePaidListQVFK`)
  await expect(app.top.getByText('¥99.9').first()).toBeVisible()
  // One commit for the double tap, the lost answer and the restart together. The amounts travel
  // exactly as they were typed.
  expect(sent(backend, 'storefrontPayment_app_scatterPaymentCommit')).toMatchObject([{ paymentAmount: '100.10', offsetAmount: '0.20', paymentType: 'scatter_setup', taxDesc: '' }])
})

test("a scattered payment that never arrived is not taken for a colleague's; it goes out again only on the user's word", async ({ app, page, backend }) => {
  // Stands for a form filled in earlier: 100.00 with 20.00 deducted, for site HZ2024002.
  const draft = {
    site: { storeNo: 'HZ2024002', storeName: '林记茶餐厅', contractNo: '' }, customer: { customerName: '林记餐饮管理有限公司', customerNo: 'C1021' },
    company: { warehouseName: '安平', warehouseCode: 'W1' }, deduction: '20.00', type: '3', amount: '100.00', reason: '移机',
  }
  await app.start({ stored: { mapAndOperateMode: '1' } })
  await app.logIn('manager')
  // Drafts are kept per account, so the sign-in has to come first to provide the id for the key.
  const { accId } = (await app.stored('userData')) as { accId: string }
  const drafts = { [`online/${accId}/scattered`]: { changes: draft, before: {}, since: Date.now() } }
  // Written before the next load, because that is when the form picks up its draft.
  await page.evaluate((text) => localStorage.setItem('paymentDrafts', text), JSON.stringify(drafts))
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/QVFKPayCreate`)}`)
  await expect(app.top.getByText('已恢复上次未提交的内容')).toBeVisible()
  // Unlike a lost answer, a dropped request leaves no payment behind; the test adds the matching
  // one by hand later.
  backend.force('storefrontPayment_app_scatterPaymentCommit', { drop: true })
  await button(app, '提交订单').click()
  await page.getByRole('alertdialog').getByRole('button', { name: '提交' }).click()
  await expect(app.top.getByText(/结果尚未确认/)).toBeVisible()
  // Cloned, so that the changes below do not reach the payment it is modelled on.
  const colleagues = structuredClone(backend.state.payments.find(({ paymentType }) => paymentType !== 'contract')!)
  // The same sums as the draft in cents, 10000 and 2000, but for site HZ2024004. The site tells
  // the two apart, so a check by customer and amount alone would fail here.
  const line = { ...colleagues.lines[0], storeNo: 'HZ2024004', amount: 10000, offset: 2000 }
  backend.state.payments.push({ ...colleagues, paymentNo: 'FK1', customerNo: 'C1021', paymentType: 'scatter_other', status: 'wait', lines: [line] })
  await expect(async () => {
    // A tap that fails is ignored, as the button may be resting or covered by the question; the
    // next line decides whether the round succeeded.
    await button(app, '提交订单').click({ timeout: 500 }).catch(() => {})
    await expect(page.getByText('上次提交的结果尚未确认')).toBeVisible({ timeout: 1000 })
  }).toPass()
  // Still the dropped one: nothing goes out while the question stands open.
  expect(sent(backend, 'storefrontPayment_app_scatterPaymentCommit')).toHaveLength(1)
  await page.getByRole('button', { name: '重新提交' }).click()
  const confirm = page.getByRole('alertdialog').getByRole('button', { name: '提交', exact: true })
  await expect(confirm).toBeVisible()
  // The first one was on its way all the time.
  const first = { ...line, storeNo: 'HZ2024002' }
  // Now site and reason match the draft too. It has to arrive before the confirming tap, which is
  // the last moment at which a second payment can be held back.
  backend.state.payments.push({ ...colleagues, paymentNo: 'FK2', customerNo: 'C1021', paymentType: 'scatter_other', taxDesc: '移机', status: 'wait', lines: [first] })
  await confirm.click()
  await expect(page.getByText('网点HZ2024002的收款已提交成功')).toBeVisible()
  // The confirmation looked once more, found FK2 and sent nothing.
  expect(sent(backend, 'storefrontPayment_app_scatterPaymentCommit')).toHaveLength(1)
})

test('with the invoice first, the confirmation of the money asks for a remark alone and leaves the invoice open', async ({ app, page, backend }) => {
  await openTile(app, '合同付款')
  // Requires a payment of the kind that allows the invoice before the money, with no invoice
  // applied for yet.
  const { paymentNo } = backend.state.payments.find(({ paymentMethod, taxApply }) => paymentMethod === 'taxBeforePay' && !taxApply)!
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/pay/newPayDetail?paymentNo=${paymentNo}`)}`)
  await button(app, '申请开票').click()
  await app.top.getByLabel('备注').fill('货款已转账')
  // The confirmation is recorded while its answer is lost, so the success message depends on the
  // page finding out for itself.
  backend.force('storefront_app_confirmPaymentApply', { lost: true })
  await button(app, '申请收款确认').click()
  await expect(app.top.getByText('申请收款确认成功！')).toBeVisible()
  await app.back()
  // The two applications are independent: the money is under way and locked, the invoice can still
  // be applied for.
  await expect(button(app, '收款确认中…')).toBeDisabled()
  await expect(button(app, '申请开票')).toBeEnabled()
  await app.top.getByLabel('手机号').fill('13857120301')
  await app.top.getByLabel('备注').fill('寄到前台')

  // A colleague is faster, and the refusal gets lost.
  const payment = backend.state.payments.find((one) => one.paymentNo === paymentNo)!
  // Changes the backend's payment behind the page's back, with a mobile number that differs from
  // the one just typed.
  Object.assign(payment, { taxApply: 1, invoiceMobile: '13900000000', taxApplyRemark: '急' })
  backend.force('storefront_app_confirmTaxApply', { drop: true })
  await expect(async () => {
    await button(app, '申请开票').click({ timeout: 500 }).catch(() => {})
    // The colleague's number on the page proves that it shows the recorded invoice and not the
    // user's own entries.
    await expect(app.top.getByText('13900000000')).toBeVisible({ timeout: 1000 })
  }).toPass()
  // The entries have lost their purpose once an invoice exists, so no draft may stay behind to be
  // restored later.
  expect(await app.stored('paymentDrafts')).toEqual({})
})
