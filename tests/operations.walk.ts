/*
 * Walks through the operations centre: the marks for waiting work, the opening of sites, and the
 * upkeep of their information. openCentre brings a user there; the tests then act on the screen
 * and compare it with the documents, orders and sites in backend.state. Office staff and
 * colleagues are played by changing that state, by backend.office or by a second phone on the same
 * backend. Several expectations hold a live object from the state, so they see later changes
 * without looking it up again.
 */
import type { Page } from '@playwright/test'
import { appOn, expect, test, type App } from './app'
import { addPhoto } from './orderSteps'

const centre = '/pages/operateCenter'
test.setTimeout(60_000)
/**
 * The stored 1 is a consent already given, so its question doesn't stand in the way of the walk.
 */
const withConsent = { stored: { mapAndOperateMode: '1' } }

async function openCentre(app: App, name = 'manager') {
  await app.start(withConsent)
  await app.logIn(name)
  await app.top.getByRole('button', { name: '运营中心' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/operateCenter`)
}

test('the operations centre marks what waits, and follows what happens meanwhile', async ({ app, backend }) => {
  await openCentre(app)
  const openings = app.top.getByRole('button', { name: /网点开通/ })
  // The mark counts openings and also documents of any kind at the step sf_info, provided that
  // their handler is 1003. It is a function because the state changes during the test.
  const waiting = () => backend.state.documents.filter(({ kind, step, handler }) => (kind === 'opening' || step === 'sf_info') && handler === '1003')
  await expect(openings.getByLabel('有待办事项')).toHaveText(String(waiting().length))
  await expect(app.top.getByRole('button', { name: /信息维护/ }).getByLabel('有待办事项')).toHaveCount(0)

  // The list is made once, before the loop, so cancelling a document doesn't disturb the walk
  // through the others.
  for (const { number } of waiting()) backend.office(number, 'cancel')
  await openings.click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/outletsOpened`)
  await app.back()
  await expect(openings.getByLabel('有待办事项')).toHaveCount(0)

  backend.state.homeConfiguration.showStorefrontPostSale = false
  // The centre has to be left and entered again before the changed configuration shows.
  await app.top.getByRole('button', { name: '首页' }).click()
  await app.top.getByRole('button', { name: '运营中心' }).click()
  // The heading that stays is awaited first; without it, the other's absence could be seen on a
  // page not yet drawn.
  await expect(app.top.getByRole('heading', { name: '合同相关' })).toBeVisible()
  await expect(app.top.getByRole('heading', { name: '运营服务' })).toHaveCount(0)
})

test('openings lead to the screen of their step; returned work is not accepted', async ({ app, page, backend }) => {
  await openCentre(app)
  await app.top.getByRole('button', { name: /网点开通/ }).click()
  // Looked up anew at each use, so the same state can lead to another document after an earlier
  // one has moved on.
  const row = (state: string) => app.top.locator('.document', { hasText: state }).first()

  await row('被退回').click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/outletsOpenedOne`)
  await app.back()
  await row('待审批').click()
  await expect(app.top.getByText('密码持有人信息')).toBeVisible()
  await app.top.getByRole('button', { name: /查看防区信息/ }).click()
  await expect(app.top.getByText('警情设定').first()).toBeVisible()
  await app.back()
  await app.back()

  await row('待提交').click()
  await app.top.getByRole('button', { name: '退回工单' }).click()
  // Needs the exact name, as 退回 is also part of 退回工单.
  await app.top.getByRole('button', { name: '退回', exact: true }).click()
  await expect(app.top.getByRole('alert')).toHaveText('请输入工单退回原因')
  await app.top.getByPlaceholder('请输入工单退回原因').fill('照片不全')
  await app.top.getByRole('button', { name: '退回', exact: true }).click()
  await expect(app.top.getByText('已退回')).toBeVisible()
  const accept = app.top.getByRole('button', { name: /施工核实通过/ })
  await accept.click()
  // Having just returned work, the user can't accept it: the site still has an unfinished order.
  await expect(page.getByText('存在未完成工单，无法处理')).toBeVisible()

  const order = backend.state.orders.find(({ record }) => record.epc_formStat === 0 && record.businessType === 'storefront')!
  // With status 0 on this order accepting was refused; with 2 it goes through. The document is
  // left and opened again in between.
  order.record.epc_formStat = 2
  await app.back()
  await row('待提交').click()
  await accept.click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/outletsOpenedOne`)
  await app.back()
  // A single step back reaches the list, so the accepted document's page must not remain in
  // between.
  await expect(app.top).toHaveAttribute('data-path', `${centre}/outletsOpened`)
})

test('information maintenance: entered, killed, sent, refused, sent again, voided', async ({ app, page, backend }) => {
  await openCentre(app)
  await app.top.getByRole('button', { name: /信息维护/ }).click()
  const newOne = async () => {
    await app.top.getByRole('button', { name: '新建' }).click()
    await page.getByText('每日鲜生活超市（长河店）').last().click()
  }
  const send = () => app.top.getByRole('button', { name: '提 交' }).click()
  const phone = app.top.getByPlaceholder('请输入联系人电话').first()
  await newOne()
  // The field is filled once the site's data has arrived. Sending before that would not test an
  // unchanged form.
  await expect(phone).not.toHaveValue('')
  await send()
  await expect(page.getByText('网点信息无任何变更')).toBeVisible()
  await phone.fill('13957120001')
  const address = app.top.getByPlaceholder('点击进行搜索')
  await address.clear()
  // Typed key by key, as the field searches while the user types.
  await address.pressSequentially('长河路352号')
  // Copies the site's contact to the host. That is why user_contactsphone below is 13957120001,
  // although the number was typed only once.
  await app.top.getByRole('button', { name: '使用网点联系人' }).first().click()
  // The draft is saved without any tap, so the test has to wait for it; loading the page anew too
  // early would lose the input.
  await expect.poll(async () => JSON.stringify(await app.stored('maintenanceDrafts'))).toContain('13957120001')

  // Loads the app from scratch at the list, so only what was stored can bring the input back.
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/infoMaintenance`)}`)
  await newOne()
  await expect(app.top.getByText('已恢复上次未提交的内容')).toBeVisible()
  await expect(phone).toHaveValue('13957120001')
  await send()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/infoMaintenance`)

  // The backend's own document, not a copy: the checks after the second sending and the voiding
  // read the same object.
  const sent = backend.state.documents.at(-1)!
  expect(sent.data).toMatchObject({ after: { storeTel: '13957120001', hostData: [{ user_contactsphone: '13957120001', user_address: '长河路352号' }] }, before: { hostOther: '' } })
  backend.office(sent.number, 'refuse', '号码有误')
  await app.top.locator('.document', { hasText: '长河店' }).first().click()
  await expect(app.top.getByText(/驳回：号码有误/).first()).toBeVisible()
  await expect(app.top.getByText('变更后：13957120001').first()).toBeVisible()
  await app.top.getByRole('button', { name: '编辑' }).click()
  await phone.fill('13957120002')
  await send()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/infoMaintenance`)
  // An edited refusal goes back to the checking step in the same document instead of starting a
  // new one.
  expect(sent).toMatchObject({ step: 'sf_maintain_check', data: { after: { storeTel: '13957120002' } } })

  await app.top.locator('.document', { hasText: '长河店' }).first().click()
  await app.top.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '作废' }).click()
  await expect(page.getByText('确认作废该申请？')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.locator('.document', { hasText: '长河店' }).first()).toContainText('已作废')
  expect(sent).toMatchObject({ step: 'sf_maintain_cancel', handler: '' })
})

test('two colleagues maintain one site: what both have changed is asked, the rest is kept of both', async ({ app, page, backend, browser }) => {
  test.slow()
  const problems: string[] = []
  const other = await browser.newPage()
  const colleague = appOn(other, backend, problems)
  const site = backend.state.sites.find(({ storeName }) => storeName === '每日鲜生活超市（长河店）')!
  const open = async (phone: App, screen: Page) => {
    await openCentre(phone)
    await phone.top.getByRole('button', { name: /信息维护/ }).click()
    await phone.top.getByRole('button', { name: '新建' }).click()
    await screen.getByText(site.storeName).last().click()
    // Both forms must be loaded before either is sent, so that both start from the same values.
    await expect(phone.top.getByPlaceholder('请输入联系人电话').first()).not.toHaveValue('')
  }
  await open(app, page)
  await open(colleague, other)
  const contact = (phone: App) => phone.top.getByPlaceholder('请输入网点联系人')
  const tel = (phone: App) => phone.top.getByPlaceholder('请输入联系人电话').first()
  const send = (phone: App) => phone.top.getByRole('button', { name: '提 交' }).click()

  await contact(colleague).fill('新联系人')
  await tel(colleague).fill('13900000001')
  await send(colleague)
  await expect(colleague.top).toHaveAttribute('data-path', `${centre}/infoMaintenance`)
  // Passing the document writes its values into the site, and from then on the first phone's form
  // is outdated.
  backend.office(backend.state.documents.at(-1)!.number, 'pass')
  expect(site.storeContacts).toBe('新联系人')

  await tel(app).fill('13900000002')
  // The site is read again on sending. If that fails, nothing may be sent and the typed number has
  // to stay.
  backend.force('uniform_query', { code: 500, msg: '读取失败' })
  await send(app)
  await expect(page.getByText('读取失败')).toBeVisible()
  await expect(tel(app)).toHaveValue('13900000002')
  await send(app)
  // Both have changed the phone number, 13900000001 against 13900000002, so the user is asked,
  // with the colleague's number shown until then. Only the colleague has changed the contact, so
  // it is taken over without a question.
  await expect(app.top.getByText('联系人电话已被他人修改')).toBeVisible()
  await expect(tel(app)).toHaveValue('13900000001')
  await expect(contact(app)).toHaveValue('新联系人')
  await app.top.getByRole('button', { name: '用我填写的' }).click()
  await expect(tel(app)).toHaveValue('13900000002')
  await send(app)
  await expect(app.top).toHaveAttribute('data-path', `${centre}/infoMaintenance`)
  // The values before are now the colleague's, not those the form was opened with, so the document
  // records just the one change that is left, the phone number.
  expect(backend.state.documents.at(-1)!.data).toMatchObject({
    before: { storeContacts: '新联系人', storeTel: '13900000001' }, after: { storeContacts: '新联系人', storeTel: '13900000002' },
  })
  expect(problems).toEqual([])
  await other.close()
})

test('a zone picture that waited for the word of its user reaches the server with the form', async ({ app, page, backend }) => {
  const site = backend.state.sites.find(({ storeName }) => storeName === '每日鲜生活超市（长河店）')!
  const host = backend.state.hosts.find(({ storeNo }) => storeNo === site.storeNo)!
  await app.start({ stored: { ...withConsent.stored, storagePermission: 1, storagePermission4: true } })
  await app.logIn('manager')
  const open = async () => {
    await page.goto(`${backend.url}/?open=${encodeURIComponent(`${centre}/infoMaintenance`)}`)
    await app.top.getByRole('button', { name: '新建' }).click()
    await page.getByText(site.storeName).last().click()
    await expect(app.top.getByPlaceholder('请输入联系人电话').first()).not.toHaveValue('')
  }
  const send = () => app.top.getByRole('button', { name: '提 交' }).click()
  host.fileUrl = ''
  await open()
  backend.force('file_api_updataFlie', { code: 500, msg: '上传失败' })
  await addPhoto(app, page)
  await expect(page.getByText(/上传失败/)).toBeVisible()
  // The upload has failed, so the draft holds the picture under an address of the browser's own,
  // which means nothing to the server.
  await expect.poll(async () => JSON.stringify(await app.stored('maintenanceDrafts'))).toContain('blob:')

  // Another picture has been set for the zone meanwhile. Sending therefore has to ask which one
  // counts before the waiting one is used.
  host.fileUrl = '/kms/sample/防区图.svg'
  await open()
  await send()
  await page.getByRole('menuitem', { name: '用我填写的' }).click()
  await expect(app.top).toHaveAttribute('data-path', `${centre}/infoMaintenance`)
  // The form carries an address from the server's upload folder: the picture was uploaded after
  // the user's answer and before the document was saved.
  expect(backend.state.documents.at(-1)!.data.after.hostData[0].file_url).toContain('/kms/upload/')
})
