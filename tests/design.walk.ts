/*
 * Follows a shop's papers from the first design over the opening and the contract to its renewal.
 * The tests fill the forms in the browser and play the other side themselves: they let the office
 * decide, change documents as another phone would, and make requests fail or lose their answers.
 * What counts in the end is the backend's state, above all that a repeated or doubtful sending
 * leaves no second document. Changes to that state therefore have to stand exactly between the
 * page actions they are meant to meet.
 */
import type { Page } from '@playwright/test'
import { expect, test, type App } from './app'
import { addPhoto } from './orderSteps'

/** Consents given before, so that no question comes between. */
const agreed = { mapAndOperateMode: '1', storagePermission: 1, storagePermission4: true, locationPermission: 1, locationPermission3: true }
const centre = '/pages/operateCenter'

test.setTimeout(90_000)

/**
 * Compares the whole path, not just its end, so the attribute has to be free of the query with
 * which a page was opened.
 */
const at = (app: App, name: string) => expect(app.top).toHaveAttribute('data-path', `${centre}/${name}`)
/**
 * `exact` is needed because the design form has both 备注 and 施工备注, and the short name would match
 * the two of them.
 */
const fill = ({ top }: App, field: string, text: string) => top.getByRole('textbox', { name: field, exact: true }).fill(text)
/**
 * The button is found by the beginning of its name, so a value shown behind the field's label does
 * no harm.
 */
const pick = async (app: App, page: Page, field: string, choice: string) => {
  await app.top.getByRole('button', { name: new RegExp(`^${field}`) }).click()
  await page.getByRole('dialog').getByText(choice).first().click()
}

async function openOrders(app: App) {
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await app.top.getByRole('button', { name: '运营中心' }).click()
  await app.top.getByRole('button', { name: /客户开单/ }).click()
  await at(app, 'userBillList')
}

/**
 * Needs the device list to be open. `path` leads down the tree of types, one click a level. The
 * quantity is written only above 1; otherwise the editor's own value stays, which the first device
 * below shows to be 1.
 */
async function addDevice(app: App, page: Page, path: string[], age: string, count = 1) {
  await app.top.getByRole('button', { name: /(新增|增加)设备/ }).click()
  const editor = page.getByRole('dialog', { name: '选择设备' })
  await editor.getByRole('button', { name: /^设备类型/ }).click()
  for (const name of path) await page.getByRole('dialog', { name: '设备类型' }).getByRole('button', { name, exact: true }).click()
  await editor.getByRole('radio', { name: age }).click()
  if (count > 1) await editor.getByRole('textbox', { name: '设备数量' }).fill(String(count))
  await editor.getByRole('button', { name: '保存' }).click()
}

test('a shop from its first design to the opening', async ({ app, page, backend }) => {
  await openOrders(app)
  await app.top.getByRole('button', { name: '新建', exact: true }).click()
  await page.getByText('普通散户').click()
  await at(app, 'conceptualDesign')

  // The spaces, the & and the % would break an address or a search in which they were not encoded.
  await fill(app, '网点名称', '花 & 茶 50%')
  await app.top.getByRole('button', { name: '地图选点' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await pick(app, page, '网点工作区', '上城')
  await app.top.getByRole('radio', { name: '租赁公司设备' }).click()
  await pick(app, page, '签约公司', '安平安防')
  await app.top.getByRole('button', { name: /^设备清单/ }).click()
  await addDevice(app, page, ['主机', '报警主机', '网络报警主机'], '新设备')
  await addDevice(app, page, ['报警配件', '探测器', '红外探测器'], '旧设备', 4)
  await app.top.getByRole('button', { name: '保存', exact: true }).click()
  // Counts entries, not pieces: one host and four detectors make 2, not 5.
  await expect(app.top.getByText('已选2个')).toBeVisible()

  await app.top.getByRole('radio', { name: '本地' }).click()
  await fill(app, '理赔额', '50000')
  await app.top.getByRole('radio', { name: '二星' }).click()
  await fill(app, '外包施工费', '300')
  await fill(app, '施工备注', '闭店后施工')
  await fill(app, '基础服务时长', '12')
  await app.top.getByRole('radio', { name: '是', exact: true }).click()
  await fill(app, '赠送时长', '3')
  await app.top.getByRole('button', { name: '点击计算' }).click()
  // With three months given the cost is 975. Switching the gift off makes that figure stale, and
  // the design is stored with 840 in the end.
  await expect(app.top.getByText('975', { exact: true })).toBeVisible()
  await app.top.getByRole('radio', { name: '否', exact: true }).click()
  await expect(app.top.getByText('内容已改动，请重新计算')).toBeVisible()
  await fill(app, '服务费报价', '1800')
  await addPhoto(app, page)
  await fill(app, '备注', '客户要求节前完工')

  const submit = () => app.top.getByRole('button', { name: '提交', exact: true }).click()
  // Presses 提交 itself and then confirms the card, so it must not follow a separate `submit` that
  // has already opened the card.
  const confirm = async () => {
    await submit()
    await page.getByRole('alertdialog', { name: '重要信息' }).getByRole('button', { name: '确认提交' }).click()
  }
  // Without a cost there is nothing to confirm.
  backend.force('storefront_app_designStandardAmount', { code: 200, data: null })
  await submit()
  await expect(page.getByText('获取公司成本失败')).toBeVisible()
  await confirm()
  // No picture of this phone goes out before it is stored.
  expect(backend.calls.filter(({ method }) => method.startsWith('storefront_app_designStandardAmount')).map(({ params }) => params.design.storePics)).toEqual(Array(4).fill([]))
  await app.top.getByRole('button', { name: '开单列表' }).click()
  const designs = backend.state.documents.filter(({ data }) => data.design?.storeName === '花 & 茶 50%')
  // One document, although the first attempt broke off at the missing cost.
  expect(designs).toHaveLength(1)
  const design = designs[0]
  expect(design).toMatchObject({ step: 'sf_design_quote', data: { design: { serviceMonth: '12', standardAmount: 840 } } })

  backend.office(design.number, 'refuse', '赔额太高')
  await at(app, 'userBillList')
  const shop = (name: string) => app.top.locator('.document', { hasText: name })
  // The list is left and entered again so that it shows the refusal, which was given while it was
  // open.
  await app.back()
  await app.top.getByRole('button', { name: /客户开单/ }).click()
  await shop('花 & 茶 50%').click()
  await expect(app.top.getByText('驳回：赔额太高', { exact: true })).toBeVisible()
  await expect(app.top.getByText('已选2个')).toBeVisible()
  await fill(app, '理赔额', '30000')
  await confirm()
  await app.top.getByRole('button', { name: '开单列表' }).click()
  // The same document is corrected, not a new one made. The amount typed as 30000 is stored with
  // two decimals, and the devices keep their quantities.
  expect(design).toMatchObject({ step: 'sf_design_quote', data: { design: { indemnityAmount: '30000.00' }, device: [{ isMain: 1, quantity: 1 }, { quantity: 4, isNew: 0 }] } })

  backend.office(design.number, 'pass')
  await app.back()
  await app.top.getByRole('button', { name: /网点开通/ }).click()
  await shop('花 & 茶 50%').click()
  await app.top.getByRole('button', { name: '网点信息上传' }).click()
  await at(app, 'contractOneStep')
  // The comma and the spaces are dropped on the way: the site is stored as 花茶50%, and the list is
  // searched by that name from here on.
  await fill(app, '网点名称', '花, 茶 50%')
  await fill(app, '电话', '13957120416')
  await fill(app, '主机名称1', '花茶店主机')
  await fill(app, '主机地址1', '二楼仓库')
  // The point is chosen after the host's address was typed by hand; picking a place on the map
  // must not write over that entry.
  await app.top.getByRole('button', { name: '地图选点' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByRole('textbox', { name: '主机地址1' })).toHaveValue('二楼仓库')
  await addPhoto(app, page)
  await app.top.getByRole('button', { name: '保存并下一步' }).click()
  await at(app, 'contractTwoStep')
  await app.top.getByRole('radio', { name: '是', exact: true }).first().click()
  // The backend takes the site's data but the answer is lost. The app must find out that it
  // arrived and go on as after a success.
  backend.force('storefront_app_createStorefrontInfo', { lost: true })
  await submit()
  await page.getByRole('alertdialog', { name: '提交' }).getByRole('button', { name: '确定' }).click()
  await at(app, 'outletsOpened')
  expect(design).toMatchObject({ step: 'sf_contract', data: { info: { storeName: '花茶50%', useNetworkCable: '1', useSimCard: '' } } })

  await app.back()
  await app.top.getByRole('button', { name: /客户开单/ }).click()
  await shop('花茶50%').click()
  await app.top.getByRole('button', { name: '合同信息提交' }).click()
  await at(app, 'contractThreeStep')
  await app.top.getByRole('button', { name: /^签约时间/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByText(/合同执行期限：\d{4}-/)).toBeVisible()
  await app.top.getByRole('button', { name: '选择已有客户' }).click()
  await page.locator('.panel').getByText('林记餐饮管理有限公司').click()
  await fill(app, '备注', '按年付费')
  await submit()
  const check = page.getByRole('alertdialog', { name: '开票信息' })
  // The contract arrives, its answer is lost, and the two queries that would settle the matter
  // fail as well. That leaves the app in doubt.
  backend.force('storefront_app_createOrUpdateContract', { lost: true })
  backend.force('storefront_app_queryContractInfo', { drop: true, times: 2 })
  // `force` presses the button while it still asks for checking; this must send nothing. The next
  // click waits up to 7 seconds until it reads 提交.
  await check.getByRole('button', { name: /请核对/ }).click({ force: true })
  await check.getByRole('button', { name: '提交' }).click({ timeout: 7000 })
  // Left in doubt, it is told by the page below, or by the form when it opens again.
  await expect(app.top.getByText(/结果尚未确认/)).toBeVisible()
  // One may go to the form, which goes on looking.
  backend.force('storefront_query_app_designProcessList', { drop: true, times: 2 })
  await app.back()
  await app.top.getByRole('button', { name: '合同信息提交' }).click()
  await expect(page.getByText('合同此前已提交成功')).toBeVisible()
  await at(app, 'userBillList')
  // Through the early press, the lost answer and the reopened form, the contract went out a single
  // time.
  expect(backend.calls.filter(({ method }) => method === 'storefront_app_createOrUpdateContract')).toHaveLength(1)

  backend.office(design.number, 'pass')
  await app.back()
  await app.top.getByRole('button', { name: /网点开通/ }).click()
  await expect(shop('花茶50%')).toContainText('待提交')
})

/** As it was left earlier. */
const entered = {
  storeName: '花店', storeAddress: '延安路1号', storeGpsx: 120.1, storeGpsy: 30.2, workspaceName: '上城', workspaceId: '1', isRent: 1, companyCode: 301, companyName: '安平安防',
  sbList: [{ isExpanded: true, type: 0, oldLevel: 0, number: '', numberId: '', num: 1, kcNum: 9, eqTypeId: [1, 11, 111], eqTypeValue: ['主机', '报警主机', '网络报警主机'] }],
  isOtherPlace: 0, indemnityAmount: '50000', serviceLevel: '二星', projectCost: '300', constructionRemark: '无', baseMonths: '12', isGive: 1, months: '12',
  standardAmount: 840, amount: '1800', storePics: ['/kms/sample/门头照.jpg'], remark: '急',
}

test('a design without an answer: never sent twice unasked, never taken for another one', async ({ app, page, backend }) => {
  const commit = 'storefront_app_conceptualDesignCommit'
  // A function, because documents are added during the test and the list must be read at the
  // moment of the check.
  const ofShop = () => backend.state.documents.filter(({ data }) => data.design?.storeName === '花店')
  const begin = async () => {
    await app.top.getByRole('button', { name: '运营中心' }).click()
    await app.top.getByRole('button', { name: /客户开单/ }).click()
    await app.top.getByRole('button', { name: '新建', exact: true }).click()
    await page.getByText('普通散户').click()
  }
  const submit = () => app.top.getByRole('button', { name: '提交', exact: true }).click()
  const confirm = () => page.getByRole('alertdialog', { name: '重要信息' }).getByRole('button', { name: '确认提交' }).click()
  const note = app.top.getByText(/结果尚未确认/)
  // The draft fills the form without typing. Its key names the account, 1003, which has to be the
  // one that logs in next.
  await app.start({ stored: { ...agreed, designDrafts: { 'online/1003/create/new0': { changes: entered, before: {}, since: Date.now() } } } })
  await app.logIn('manager')
  await begin()

  // The request is dropped, so this attempt leaves no document behind; the app cannot know that
  // and shows its note.
  backend.force(commit, { drop: true })
  await submit()
  await confirm()
  await expect(note).toBeVisible()
  // Another phone of the account sends a design for a shop of the same name.
  const other = structuredClone(backend.state.documents.find(({ kind, creator }) => kind === 'design' && creator === '1003')!)
  // The copy has the same account and shop name but a number of its own and a later time. Asking
  // again must not take it for the lost design.
  Object.assign(other, { number: 'HT99999', storeNo: 'HZ99999', createTime: '2099-01-01 00:00:00' }).data.design.storeName = '花店'
  backend.state.documents.push(other)
  await app.top.getByRole('button', { name: '再查一次' }).click()
  await expect(page.getByText('暂未查到，可能仍在处理中')).toBeVisible()
  await submit()
  // In doubt, pressing 提交 sends nothing by itself; the user has to ask for the second sending in
  // so many words.
  await page.getByRole('button', { name: '重新提交' }).click()

  // A slow server; the app ends meanwhile.
  backend.force(commit, { delay: 6000 })
  await confirm()
  // The reload has to wait until the second request has reached the backend, or it could cut it
  // off. With 6 seconds of delay the answer is still out when the app ends.
  await expect.poll(() => backend.calls.filter(({ method }) => method === commit)).toHaveLength(2)
  await page.waitForTimeout(500)
  await page.reload()
  await begin()
  await expect(note).toBeVisible()
  // The app finds the result by asking the backend, which can take longer than the delay, hence
  // the generous limit.
  await expect(page.getByText('“花店”的方案此前已提交成功')).toBeVisible({ timeout: 20_000 })
  await expect(app.top.getByRole('textbox', { name: '网点名称' })).toHaveValue('')
  // One from the other phone and one from the second attempt; the first attempt left none.
  expect(ofShop()).toHaveLength(2)
  expect(await app.stored('designDrafts')).toEqual({})
})

test('a running contract is renewed; what came back is put right under its own number', async ({ app, page, backend }) => {
  // The running contract has to belong to the account that logs in and have no frame contract.
  const running = backend.state.documents.find(({ step, creator, data }) => step.endsWith('_service') && creator === '1003' && !data.design.frameContractNo)!
  const { storeName } = running.data.design
  await openOrders(app)
  await app.top.getByPlaceholder('输入开单信息搜索').fill(storeName)
  await page.keyboard.press('Enter')
  // Later the shop has the running contract and its renewal in the list, so the name alone would
  // not do; the state tells them apart.
  const row = (state: string) => app.top.locator('.document', { hasText: storeName }).filter({ hasText: state }).first()
  await row('运营中').click()
  await app.top.getByRole('button', { name: '更多' }).click()
  await page.getByText('续签', { exact: true }).click()
  await at(app, 'xqConceptual')
  await fill(app, '基础服务时长', '12')
  await app.top.getByRole('radio', { name: '是', exact: true }).click()
  await fill(app, '赠送时长', '2')
  // Twelve months of service and two given make 14.
  await expect(app.top.getByText('14 月')).toBeVisible()
  await fill(app, '续费报价', '2400.5')
  // Meanwhile the office has corrected the site.
  backend.state.sites.find(({ storeNo }) => storeNo === running.storeNo)!.storeAddress = '新街1号'
  // Used for the first sending and for the correction. 2400.50 and 2600 both begin with a 2, so
  // one check of the card fits the two.
  const send = async () => {
    await app.top.getByRole('button', { name: '提交', exact: true }).click()
    const card = page.getByRole('alertdialog', { name: '重要信息' })
    await expect(card).toContainText('￥2')
    await card.getByRole('button', { name: '确认提交' }).click()
    await at(app, 'xqSucess')
  }
  await send()
  const renewal = backend.state.documents.at(-1)!
  // The address is the one changed after the form was opened, so it is taken from the site at the
  // time of sending. The months are the number 14 here and the text '14' after the correction
  // below.
  expect(renewal).toMatchObject({ kind: 'renewal', step: 'sr_design_quote', storeNo: running.storeNo, data: { design: { serviceMonth: 14, amount: '2400.50', storeAddress: '新街1号' } } })

  // What has been sent can be looked at below, no more.
  await app.back()
  // Without a text field left, going back cannot lead to a second sending.
  await expect(app.top.getByRole('textbox')).toHaveCount(0)
  await app.top.getByRole('button', { name: '查看提交结果' }).click()
  await at(app, 'xqSucess')

  backend.office(renewal.number, 'refuse', '报价偏低')
  await app.top.getByRole('button', { name: '查看表单' }).click()
  await at(app, 'userBillList')
  await row('被驳回').click()
  await expect(app.top.getByText('驳回：报价偏低', { exact: true })).toBeVisible()
  await fill(app, '续费报价', '2600')
  await send()
  // `toBe` asks for the very same object: the correction went into the refused renewal, and no
  // document was added behind it.
  expect(backend.state.documents.at(-1)).toBe(renewal)
  expect(renewal).toMatchObject({ step: 'sr_design_quote', data: { design: { serviceMonth: '14', amount: '2600.00' } } })
})

test('what another phone has sent of a contract is kept, or asked about', async ({ app, page, backend }) => {
  const contractAt = (step: string) => backend.state.documents.find((document) => document.step === step && document.creator === '1003')!
  const [returned, first] = [contractAt('sf_contract_refuse'), contractAt('sf_contract')]
  await app.start({ stored: agreed })
  await app.logIn('manager')
  // The inner query joins two values with &; unencoded, the second would be cut off from the
  // `open` parameter.
  const open = (number: string, status: string) => page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/contractThreeStep?contractNo=${number}&secondStatus=${status}`)}`)
  const submit = () => app.top.getByRole('button', { name: '提交', exact: true }).click()
  async function confirm() {
    const check = page.getByRole('alertdialog', { name: '开票信息' })
    // The button can be pressed only some seconds after the card appears, so the click is given up
    // to 9.
    await check.getByRole('button', { name: '提交' }).click({ timeout: 9000 })
    await expect(page.getByText('提交成功')).toBeVisible()
  }

  await open(returned.number, '被驳回')
  await fill(app, '联系电话', '13957120416')
  await fill(app, '备注', '按年付费')
  // Sent from there, and back again, while this page lies open.
  returned.data.contract = { ...returned.data.contract, taxAddress: '新街1号' }
  await submit()
  await confirm()
  // The two sides changed different fields, so both are kept: the address from the other phone,
  // telephone and remark from this page.
  expect(returned.data.contract).toMatchObject({ taxAddress: '新街1号', contactsTel: '13957120416', contractRemark: '按年付费' })

  await open(first.number, '未提交')
  await app.top.getByRole('button', { name: /^签约时间/ }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await app.top.getByRole('button', { name: '选择已有客户' }).click()
  await page.locator('.panel').getByText('林记餐饮管理有限公司').click()
  await fill(app, '备注', '按月付费')
  // Meanwhile the other phone has sent a contract for this document and it was refused, with 按年付费
  // where this page has 按月付费. The same field now has two values.
  first.data.contract = returned.data.contract
  first.step = 'sf_contract_refuse'
  await submit()
  await expect(app.top.getByText('部分内容已被他人修改')).toBeVisible()
  // Until the user decides, the form shows the other phone's value; choosing one's own brings back
  // what was typed, and that is what gets sent.
  await expect(app.top.getByRole('textbox', { name: '备注' })).toHaveValue('按年付费')
  await app.top.getByRole('button', { name: '用我填写的' }).click()
  await submit()
  await confirm()
  expect(first.data.contract).toMatchObject({ taxName: '林记餐饮管理有限公司', contractRemark: '按月付费' })
})
