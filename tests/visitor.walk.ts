import { expect, test } from './app'

const hint = '请登录后重试'
const visitorHome = '/pages/browseMode/index/index'

for (const os of ['android', 'ios'] as const) {
  test(`who refused the consent on ${os} looks around, agrees after all and signs in`, async ({ app, page, backend }) => {
    await app.start({ fresh: true, os })
    const { top } = app
    const refuse = page.getByRole('button', { name: '不同意,进入浏览模式' })
    await refuse.click()
    await expect(top).toHaveAttribute('data-path', visitorHome)
    const tiles = top.getByRole('navigation', { name: '快捷功能' }).getByRole('button')
    await expect(tiles).toHaveText(['业务工单', '维修工单', '派单应用', '报警历史', '视频应用', '回控应用', '设备管理', '报修', '联防圈', '更多'])
    await expect(top.getByText('暂无工作区，请到web端配置')).toBeVisible()

    const tab = (name: string) => top.getByRole('navigation', { name: '主导航' }).getByRole('button', { name }).click()
    const tells = async (name: string, role: 'button' | 'switch' = 'button') => {
      await expect(page.getByText(hint)).toBeHidden()
      await top.getByRole(role, { name }).first().click()
      await expect(page.getByText(hint)).toBeVisible()
    }
    for (const tile of ['回控应用', '更多']) await tells(tile)
    await tab('电子地图')
    await tells('搜索附近')
    await tab('运营中心')
    for (const tile of ['客户开单', '辅料申请']) await tells(tile)
    await tab('应用中心')
    await tells('报警历史')
    await tab('个人中心')
    for (const row of ['服务商信息', '常见问题解答']) await tells(row)

    await top.getByRole('button', { name: '通用设置' }).click()
    await tells('开机自动接收报警', 'switch')
    const messages = top.getByRole('switch', { name: '消息通知推送' })
    await messages.click()
    await expect(page.getByText('修改成功')).toBeVisible()
    await app.back()
    await top.getByRole('button', { name: '通用设置' }).click()
    await expect(messages).toBeChecked()
    await app.back()
    expect([...new Set(backend.calls.map(({ method }) => method))]).toEqual(['sceneconfig_api_getnotloggedinfo'])

    await top.getByRole('button', { name: '点击登录' }).click()
    await refuse.click()
    await expect(top).toHaveAttribute('data-path', '/pages/browseMode/mine/mine')
    await top.getByRole('button', { name: '点击登录' }).click()
    await page.getByRole('button', { name: '同意并使用' }).click()
    await expect(top).toHaveAttribute('data-path', '/pages/index/guide')
    if (os === 'android') await page.getByRole('button', { name: '确定' }).click()
    await top.getByRole('button', { name: '跳过' }).click()
    await app.logIn('customer')
    await expect(top).toHaveAttribute('data-path', '/pages/index/index')
  })
}

test('an account that signed in from there has its cards at once, staff their tabs; leaving ends at the guide', async ({ app, page, backend }) => {
  const signIn = async (name: string) => {
    await app.start()
    await page.goto(`${backend.url}/?open=/pages/browseMode/login/login`)
    await app.logIn(name)
    await expect(app.top).toHaveAttribute('data-path', visitorHome)
  }
  await signIn('manager')
  await expect(app.top.getByText('武林工作区')).toBeVisible()
  await app.top.getByRole('button', { name: '应用中心' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/applicationCenter/applicationCenter')

  await signIn('customer')
  await expect(app.top.getByRole('button', { name: '点击回控' })).toBeEnabled()
  await app.top.getByRole('button', { name: '个人中心' }).click()
  await app.top.getByRole('button', { name: '退出浏览模式' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/browseMode/index/guide')
  expect(await app.stored('mode')).toBe('-1')
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', '/pages/browseMode/index/guide')
})
