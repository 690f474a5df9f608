/*
 * Walks through the operation centre: designs to approve, changes, voids, accessory applications,
 * contracts and customer orders. The tests act in the page and hold the matching record of the
 * backend's state, so that one step can be checked from both sides. Lost and dropped replies are
 * forced just before the tap that should meet them, and the counted calls show that a decision was
 * not carried out twice. Where another person would act in between, the tests move the document
 * with backend.office or change its data directly.
 */
import type { Backend } from '../backend/server'
import { expect, test, type App } from './app'

const centre = '/pages/operateCenter'

/**
 * The stored consent is given before the login, so that its question does not come between the
 * taps.
 */
async function openCentre(app: App, name = 'manager') {
  await app.start({ stored: { mapAndOperateMode: '1' } })
  await app.logIn(name)
  await app.top.getByRole('button', { name: '运营中心' }).click()
}
/**
 * The text matches a part of the row, and the first match is taken, so it has to be telling enough
 * where the test needs one certain document.
 */
const row = (app: App, text: string) => app.top.locator('.document', { hasText: text }).first()

/** The first design that waits for an approver, as the server has it. */
async function openApproval(app: App, backend: Backend) {
  await openCentre(app)
  await app.top.getByRole('button', { name: /审批列表/ }).click()
  await row(app, '方案审批').click()
  // The line reads 方案编号： followed by the number, so the part after the full-width colon is the
  // number. What is returned is the backend's own object, which shows later changes of step
  // without being fetched again.
  const number = (await app.top.getByText(/^方案编号：/).textContent())!.split('：')[1]
  return backend.state.documents.find((document) => document.number === number)!
}

test('a design is sent back with its reason; a lost answer decides nothing twice', async ({ app, page, backend }) => {
  test.slow()
  const design = await openApproval(app, backend)
  const { number } = design

  await app.top.getByRole('button', { name: '退回' }).click()
  const reason = page.getByRole('dialog', { name: '退回原因' })
  // An empty reason is stopped in the dialog, which stays open for the text below.
  await reason.getByRole('button', { name: '确认退回' }).click()
  await expect(page.getByText('请输入退回原因').last()).toBeVisible()
  // The & would cut the reason short if it were sent without encoding; the record checked at the
  // end has to hold it whole.
  await reason.getByRole('textbox').fill('设备型号 & 报价不符')

  backend.force('storefront_app_refuseDesign', { drop: true })
  await reason.getByRole('button', { name: '确认退回' }).click()
  await expect(reason).toHaveCount(0)
  // The dropped refusal did not take effect, so the design still waits and may be sent back again.
  expect(design.step).toMatch(/_design_quote$/)

  backend.force('storefront_app_refuseDesign', { delay: 600 })
  await app.top.getByRole('button', { name: '退回' }).click()
  await expect(reason.getByRole('textbox')).toHaveValue('设备型号 & 报价不符')
  // The delay keeps the first request open while the second tap of the double click lands, which
  // must not send another.
  await reason.getByRole('button', { name: '确认退回' }).dblclick()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/approveList`)
  expect(design).toMatchObject({ step: expect.stringMatching(/_design_refuse$/) })
  expect(design.records.at(-1)!.recordComment).toContain('设备型号 & 报价不符')
  // The code filter leaves out the dropped attempt, so this counts the refusals that were carried
  // out.
  expect(backend.calls.filter(({ method, code }) => method === 'storefront_app_refuseDesign' && code === 200)).toHaveLength(1)

  await app.top.getByRole('tab', { name: '已处理' }).click()
  await row(app, design.data.design.storeName).click()
  await expect(app.top.getByText(`方案编号：${number}`)).toBeVisible()
  // Handled designs can still be opened, but no longer decided.
  await expect(app.top.getByRole('button', { name: '通过' })).toHaveCount(0)
})

test('a design that was sent anew while its approver looked at it is shown before it is approved', async ({ app, page, backend }) => {
  test.slow()
  const design = await openApproval(app, backend)
  const { number } = design
  const { step } = design
  backend.office(number, 'refuse')
  design.data.design.amount = 1
  // The design ends at the same number and step as before, with only its amount changed. A look at
  // the step alone would not notice that the page shows old content.
  backend.office(number, step)

  const approve = app.top.getByRole('button', { name: '通过' })
  const question = page.getByRole('alertdialog')
  // Approving reads the design again first. When that reading fails, the tap must end there,
  // without a question.
  backend.force('storefront_app_queryDesignInfo', { code: 500, msg: '读取失败' })
  await approve.click()
  await expect(page.getByText('读取失败')).toBeVisible()
  await approve.click()
  await expect(page.getByText('单据内容已变更，请核对后再审批')).toBeVisible()
  await expect(app.top.getByText('¥1', { exact: true })).toBeVisible()
  // The tap that finds the change shows the new amount and stops. Only the next one, made with ¥1
  // on the page, leads to the question.
  await expect(question).toHaveCount(0)
  expect(design.step).toBe(step)
  await approve.click()
  await question.getByRole('button', { name: '通过' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/approveList`)
  expect(design.step).not.toBe(step)
})

test('an approval and a void whose answers got lost are looked up, not left open', async ({ app, page, backend }) => {
  test.slow()
  const { documents, sites } = backend.state
  // Documents carry only the number of their site, while the rows are found by its name.
  const nameOf = ({ storeNo }: { storeNo: string }) => sites.find((site) => site.storeNo === storeNo)!.storeName
  const change = documents.find(({ step }) => step === 'device_change_unusual')!
  await openCentre(app)
  await app.top.getByRole('button', { name: /审批列表/ }).click()
  await row(app, nameOf(change)).click()
  // With lost the approval is carried out and only its answer is missing, so the app has to find
  // out instead of sending again.
  backend.force('storeFront_app_directorApproveAdopts', { lost: true })
  // Nor can the server be asked at first.
  backend.force('storefront_query_app_approvalProcessList', { drop: true, times: 2 })
  await app.top.getByRole('button', { name: '通过' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '通过' }).click()
  await expect(page.getByText('没有收到答复，尚未确认是否提交成功')).toBeVisible()
  // The two dropped looks have to pass before one succeeds, hence the longer limit.
  await expect(page.getByText('该单据已处理')).toBeVisible({ timeout: 12_000 })
  await expect(app.top).toHaveAttribute('data-path', `${centre}/approveList`)
  // One call proves that the looking up did not repeat the approval.
  expect(backend.calls.filter(({ method }) => method === 'storeFront_app_directorApproveAdopts')).toHaveLength(1)
  await app.back()

  const order = documents.find(({ step }) => step === 'sf_contract')!
  await app.top.getByRole('button', { name: /客户开单/ }).click()
  await row(app, nameOf(order)).click()
  backend.force('storefront_app_cancelDesign', { lost: true })
  await app.top.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '作废' }).click()
  await page.getByRole('dialog').getByRole('textbox').fill('客户不开店了')
  await page.getByRole('button', { name: '确认作废' }).click()
  // No second tap is needed here: the void was carried out, and the order is found to be ended
  // when it is looked up.
  await expect(page.getByText('该单据已结束')).toBeVisible()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/userBillList`)
})

test('accessories: applied for after a killed app, returned with a reason', async ({ app, page, backend }) => {
  test.slow()
  await openCentre(app)
  await app.top.getByRole('button', { name: /辅料申请/ }).click()
  await app.top.getByRole('button', { name: '新建' }).click()
  const send = () => app.top.getByRole('button', { name: '提交' }).click()
  const choose = async (label: string, option: string | RegExp) => {
    // Only the beginning of the name is matched, because the button's name may go on after the
    // label.
    await app.top.getByRole('button', { name: new RegExp(`^${label}`) }).first().click()
    await page.getByRole('dialog').getByText(option).first().click()
  }
  await send()
  await expect(page.getByText('请先完善设备信息')).toBeVisible()
  // The models depend on the type, so the order of the three choices below matters.
  await app.top.getByRole('button', { name: /^辅料型号/ }).click()
  await expect(page.getByText('请先选择辅料类型')).toBeVisible()
  await choose('签约公司', /安平/)
  await choose('辅料类型', '电源')
  await choose('辅料型号', '12V 2A 适配器')
  await expect(app.top.getByText('库存:4')).toBeVisible()
  await app.top.getByRole('textbox', { name: '辅料数量' }).fill('9')
  // The amount is held to the stock: 9 typed with 4 in stock becomes 4.
  await expect(app.top.getByRole('textbox', { name: '辅料数量' })).toHaveValue('4')
  await app.top.getByPlaceholder('请输入备注内容').fill('周末施工')
  // The draft has to be in the storage before the page is left below, since that load ends the
  // app.
  await expect.poll(async () => JSON.stringify(await app.stored('accessoryDrafts'))).toContain('周末施工')

  const adapter = backend.state.accessories.find(({ productName }) => productName === '12V 2A 适配器')!
  adapter.count = 3
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/accessoriesApplyList`)}`)
  await app.top.getByRole('button', { name: '新建' }).click()
  await expect(app.top.getByPlaceholder('请输入备注内容')).toHaveValue('周末施工')
  await expect(app.top.getByText('已恢复上次未提交的内容')).toBeVisible()
  // The stock is told as it is now; what was asked for changes only by the user's hand.
  await expect(app.top.getByText('库存:3')).toBeVisible()
  await expect(app.top.getByRole('textbox', { name: '辅料数量' })).toHaveValue('4')
  // Four are asked for with three in stock. The refusal leaves the form filled, so it can be sent
  // again once the stock is back at 4.
  await send()
  await expect(page.getByText('12V 2A 适配器库存不足')).toBeVisible()
  adapter.count = 4
  backend.force('warehouse_app_createAuxApply', { lost: true })
  // The application is stored but its answer is lost, and the look that follows is dropped as
  // well, so the form has to stay in doubt.
  backend.force('warehouse_app_queryAuxApplyInfo', { drop: true })
  await send()
  await expect(app.top.getByText(/结果尚未确认/)).toBeVisible()
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/accessoriesApplyList`)}`)
  await app.top.getByRole('button', { name: '新建' }).click()
  // On the next opening the look succeeds. The form tells of the earlier success and starts empty,
  // so the same application is not sent again.
  await expect(page.getByText('上次填写的申请此前已提交成功')).toBeVisible()
  await expect(app.top.getByPlaceholder('请输入备注内容')).toHaveValue('')
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/accessoriesApplyList`)
  const sent = backend.state.documents.at(-1)!
  // One call was refused for lack of stock and one had its answer lost; reopening the form added
  // none.
  expect(backend.calls.filter(({ method }) => method === 'warehouse_app_createAuxApply')).toHaveLength(2)
  // The quantity has to arrive as the number 4, not as the field's text, and auxInfo must hold
  // exactly one entry.
  expect(sent.data).toMatchObject({ remark: '周末施工', warehouseId: expect.stringMatching(/^30/), auxInfo: [{ quantity: 4 }] })

  backend.office(sent.number, 'refuse', '请改用集中电源')
  await app.top.getByRole('tab', { name: '被退回' }).click()
  await row(app, sent.number).click()
  await expect(app.top.getByText('退回原因：请改用集中电源')).toBeVisible()
  await expect(app.top.getByText('12V 2A 适配器')).toBeVisible()
})

test('the documents of a contract open in the app', async ({ app }) => {
  test.slow()
  await openCentre(app)
  await app.top.getByRole('button', { name: /合同查询/ }).click()
  // Picks a contract that has documents; one with 0份 would have nothing to open.
  await app.top.getByRole('button', { name: /[1-9]份/ }).first().click()
  await app.top.getByRole('button', { name: 'PDF附件' }).first().click()
  // The PDF is drawn onto a canvas within the page, and loading and drawing it may take a while.
  await expect(app.top.locator('canvas').first()).toBeVisible({ timeout: 20_000 })
  await app.back()
  await app.top.getByRole('button', { name: '图片附件' }).first().click()
  await expect(app.top).toHaveAttribute('data-path', /previewPic$/)
})

test('a customer order leads on to its site and then to its contract', async ({ app, backend }) => {
  await openCentre(app)
  await app.top.getByRole('button', { name: /客户开单/ }).click()
  await app.top.getByRole('tab', { name: '待我处理' }).click()
  await row(app, '网点信息').click()
  await expect(app.top.getByText('提交网点信息后，才能提交合同信息')).toBeVisible()
  // The name is read from the page because the row was picked by its state; it then leads to the
  // matching order in the backend.
  const name = await app.top.getByRole('heading', { level: 2 }).textContent()
  await app.top.getByRole('button', { name: '网点信息上传' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/contractOneStep`)

  const order = backend.state.documents.find(({ step, data }) => step === 'sf_info' && data.design.storeName === name)!
  // These two changes take the place of the upload: the order moves on from sf_info and its site
  // gets the node 301. Both are made before going back, so that the page finds them when it offers
  // the contract step.
  backend.office(order.number, 'inform')
  backend.state.sites.find(({ storeNo }) => storeNo === order.storeNo)!.processNode = '301'
  await app.back()
  await app.top.getByRole('button', { name: '合同信息提交' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/contractThreeStep`)
})
