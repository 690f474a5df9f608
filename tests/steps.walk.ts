import type { Page } from '@playwright/test'
import { expect, test, type App } from './app'
import { addPhoto } from './orderSteps'

/** Consents given before, so that no question comes between. */
const agreed = { mapAndOperateMode: '1', storagePermission: 1, storagePermission4: true }

const next = ({ top }: App) => top.getByRole('button', { name: '下一步' }).click()
const at = (app: App, page: string) => expect(app.top).toHaveAttribute('data-path', new RegExp(`${page}$`))
const fill = ({ top }: App, field: string, text: string) => top.getByRole('textbox', { name: field }).fill(text)

async function today({ top }: App, page: Page, field: string) {
  await top.getByRole('button', { name: new RegExp(`^${field}`) }).click()
  await page.getByRole('button', { name: '确定' }).click()
}

async function openCentre(app: App, tile: string) {
  await app.top.getByRole('button', { name: '运营中心' }).click()
  await app.top.getByRole('button', { name: tile }).click()
}

/** The host speaks over its cable, has two zones, and every other device hangs on the first. */
async function fillInstallation(app: App, page: Page) {
  const { top } = app
  await top.getByRole('button', { name: /^主机/ }).click()
  await fill(app, '安装位置', '收银台下')
  await top.getByRole('button', { name: '网线' }).click()
  await top.getByRole('button', { name: '完成' }).click()
  await top.getByRole('button', { name: /^防区信息/ }).click()
  for (const setting of ['延时', '24小时']) {
    await top.getByRole('button', { name: '添加防区' }).click()
    await top.getByRole('radio', { name: setting }).last().click()
  }
  await top.getByRole('button', { name: '完成' }).click()
  await bindDevices(app, page)
}

async function bindDevices({ top }: App, page: Page) {
  await expect(top.getByRole('heading', { name: '设备信息完善' })).toBeVisible()
  const open = top.getByRole('button', { name: /未完善$/ })
  for (let left = await open.count(); left; left--) {
    await open.first().click()
    await page.getByRole('button', { name: /^所属防区/ }).click()
    await page.getByRole('radio', { name: '1', exact: true }).click()
    await page.getByRole('textbox', { name: '安装位置' }).fill('大门')
    await page.getByRole('button', { name: '保存' }).click()
    await expect(open).toHaveCount(left - 1)
  }
}

async function submit({ top }: App, page: Page) {
  await top.getByRole('button', { name: '提交', exact: true }).click()
  await page.getByRole('alertdialog', { name: '提交' }).getByRole('button', { name: '确定' }).click()
}

test('a site is opened from the check to the submission, the app killed half way', async ({ app, page, backend }) => {
  const opening = backend.state.processes.find(({ kind, step, handler }) => kind === 'opening' && step === 'sf_info_open' && handler === '1003')!
  const site = backend.state.sites.find(({ storeNo }) => storeNo === opening.storeNo)!
  const begin = async () => {
    await openCentre(app, '网点开通')
    await app.top.getByText(site.storeName).click()
    await app.top.getByRole('button', { name: /同意|处理|核实|通过|接受/ }).last().click()
    await at(app, 'outletsOpenedOne')
  }
  await app.start({ stored: agreed })
  await app.logIn('manager')
  await begin()
  await next(app)
  await expect(page.getByRole('status').or(page.getByRole('alert')).getByText('请选择开通时间').first()).toBeVisible()
  await today(app, page, '开通时间')
  await next(app)

  backend.force('file_api_updataFlie', { code: 500, msg: '存储已满', times: 1 })
  await addPhoto(app, page)
  await next(app)
  await expect(page.getByText('存储已满')).toBeVisible()
  await at(app, 'outletsOpenedTwo')
  await next(app)
  await fill(app, '面对客户处左边门头', '左&右%#?店')
  await fill(app, '面对客户处右边门头', '花店')
  await next(app)
  await fillInstallation(app, page)
  await next(app)
  await fill(app, '后方检查路径描述', '从西侧小巷进入')
  await page.waitForTimeout(400)

  await page.reload()
  await begin()
  await next(app)
  await expect(app.top.getByRole('button', { name: '图片1' })).toBeVisible()
  for (const step of ['Three', 'Four', 'Five']) {
    await next(app)
    await at(app, `outletsOpened${step}`)
  }
  await expect(app.top.getByRole('textbox', { name: '后方检查路径描述' })).toHaveValue('从西侧小巷进入')
  await next(app)
  await expect(app.top.getByText('请选择现场辅助电源辅助情况')).toBeVisible()
  await app.top.getByRole('radio', { name: '有' }).click()
  await next(app)
  await fill(app, '现场负责人姓名', '王芳')
  await fill(app, '负责人联系方式', '13857120001')

  backend.force('storeFront_app_netWorkOpenMaterial', { lost: true, times: 1 })
  await submit(app, page)
  await expect(page.getByText('网络不给力，请稍后')).toBeVisible()
  await submit(app, page)
  await at(app, 'outletsOpenedSuccess')
  expect(opening.step).toBe('sf_info_open_approve')
  expect(opening.records.filter(({ recordComment }) => recordComment.startsWith('提交'))).toHaveLength(1)
  expect(opening.data).toMatchObject({
    storeNo: site.storeNo,
    workspaceName: site.workspaceName,
    infoOpenPicUrl: [expect.stringContaining('kms')],
    customerLeftHead: '左&右%#?店',
    userSectorInfo: [{ host: [{ transmissionMode: '网线', aSector: [{ devASector: 1 }, { devASector: 2 }] }] }],
    filedAuxPowerSupply: 1,
    isKeepPeople: 0,
    leadingCadreName: '王芳',
    contactInformation: [{ name: '' }, { name: '' }],
    creator: '1003',
    is_monitor_account: 0,
  })
  for (const { connectHost, aSector, installPosition } of opening.data.userSectorInfo[0].device)
    expect([connectHost, aSector, installPosition]).toEqual([opening.data.userSectorInfo[0].host[0].hostModel, 1, '大门'])
  expect(await page.evaluate(() => Object.keys(localStorage).filter((key) => /^StorageDic\d/.test(key)))).toEqual([])
  await app.top.getByRole('button', { name: '查看表单' }).click()
  await at(app, 'outletsOpened')
})
