import { expect, test } from './app'
import { beNativePhone, refusal, tapNotice } from './nativePhone'

test('an installed app needs no invitation from the server: signing in, pictures and push go through the phone', async ({ app, page, backend }) => {
  // A screenshot serves as the picture, so the album returns a real image without a file on disk.
  const picture = `data:image/png;base64,${(await page.screenshot()).toString('base64')}`
  const granted = () => ({ camera: 'granted', photos: 'granted' })
  await beNativePhone(page, {
    PushModule: { start: () => undefined, registrationId: () => ({ id: 'native-7' }) },
    Camera: { checkPermissions: granted, requestPermissions: granted, pickImages: () => ({ photos: [{ webPath: picture }] }) },
  })
  await app.start()
  await app.logIn('manager')
  // The push id must already be there at the sign-in, which carries it to the server.
  expect(backend.calls.find(({ method }) => method === 'account_api_login')!.params.pushid).toBe('native-7')

  // The phone's own module delivers as the browser's stream does.
  const order = backend.state.orders.find(({ kind, record }) => kind.formtype === '3' && record.repairs_currentrole === '1003')!
  // The notice names a repair order by its id, and tapping it has to open that order's page.
  await tapNotice(page, { msgType: '7', formId: order.id })
  await expect(app.top).toHaveAttribute('data-path', '/pages/applicationCenter/repairform/repairDetails')

  await page.goto(`${backend.url}/?open=${encodeURIComponent('/pages/developer/controls?only=pictures')}`)
  const field = app.top.locator('[data-state=order]')
  await field.getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('menuitem', { name: '从手机相册选择' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '同意使用' }).click()
  await app.top.getByRole('button', { name: '上传', exact: true }).click()
  // The address changes from the album's data to one that contains kms, so the picture shown is
  // the uploaded one.
  await expect(field.getByRole('button', { name: '图片3', exact: true }).locator('img')).toHaveAttribute('src', /kms/)
})

test('a push id that comes after the sign-in reaches the server, also after a lost answer', async ({ app, page, backend }) => {
  let id = ''
  // The handler reads the variable at each call, so a later assignment acts like a phone that
  // receives its id late.
  await beNativePhone(page, { PushModule: { start: () => undefined, registrationId: () => ({ id }) } })
  await app.start()
  await app.logIn('manager')
  const known = () => [...backend.state.logins.values()].map(({ pushId }) => pushId)
  expect(known()).toEqual([''])
  // Set before the id exists, so that the first report of it is the one that fails.
  backend.force('account_app_pushId', { drop: true })
  id = 'native-7'
  // Given more time, because the app has to notice the id, fail once and try again.
  await expect.poll(known, { timeout: 15_000 }).toEqual(['native-7'])
  const told = () => backend.calls.filter(({ method }) => method === 'account_app_pushId').length
  // The dropped report and the one that arrived.
  expect(told()).toBe(2)

  // The login moved on to another phone out of a back-up.
  id = 'native-8'
  // After the reload the phone answers with another id than the one reported, so it has to be told
  // again.
  await page.reload()
  await expect.poll(known).toEqual(['native-8'])
  await page.reload()
  // Waits until the app is up before counting; otherwise a needless report might come just after
  // the check. The id is unchanged, so the count grows from two to three for native-8 alone.
  await expect(app.top.getByRole('navigation', { name: '快捷功能' })).toBeVisible()
  expect(told()).toBe(3)
})

test('an older phone starts, signs in on site, takes a marked photo and opens a PDF', async ({ app, page, backend }) => {
  // Triples the time allowed, as this walk restarts the app and draws a PDF.
  test.slow()
  const picture = `data:image/png;base64,${(await page.screenshot()).toString('base64')}`
  const granted = { camera: 'granted', photos: 'granted', location: 'granted', coarseLocation: 'granted' }
  // Both begin as failures and are replaced later; the handlers below return whatever they hold at
  // that moment.
  let photo: object = refusal('', 'Unable to create photo on disk')
  let place: object = refusal('OS-PLUG-GLOC-0007', 'Location services are not enabled.')
  await beNativePhone(page, {
    Camera: { checkPermissions: () => granted, requestPermissions: () => granted, getPhoto: () => photo },
    Geolocation: { checkPermissions: () => granted, requestPermissions: () => granted, getCurrentPosition: () => place },
  })
  // What web views have learned in the last two years, in the page and in the reader's worker.
  const forget = `for (const [owner, names] of [
    [Map.prototype, ['getOrInsert', 'getOrInsertComputed']], [WeakMap.prototype, ['getOrInsert', 'getOrInsertComputed']],
    [Promise, ['try']], [Uint8Array, ['fromBase64', 'fromHex']], [Uint8Array.prototype, ['toBase64', 'toHex']],
    [Math, ['sumPrecise']], [RegExp, ['escape']], [Error, ['isError']], [Iterator, ['concat']],
  ]) for (const name of names) delete owner[name];`
  // Init scripts run before the page's own code on each load, so the app never sees the removed
  // functions.
  await page.addInitScript(`${forget} delete Screen.prototype.orientation`)
  // Init scripts do not reach workers, so the same removal is put in front of the worker's source
  // as it is delivered.
  await page.route(/pdf\.worker/, async (route) => {
    const reply = await route.fetch()
    await route.fulfill({ response: reply, body: forget + (await reply.text()) })
  })
  await app.start({ stored: { locationPermission1: true, locationPermission: 1, permissionCamera5: true, permissionCamera: 1, locationPermission4: true } })
  await app.logIn('manager')

  await page.goto(`${backend.url}/?open=${encodeURIComponent('/pages/developer/controls?only=places')}`)
  const signIn = page.getByRole('button', { name: '现场签到' })
  const card = page.getByRole('dialog', { name: '签到' })
  await signIn.click()
  await expect(page.getByText('手机的定位服务已关闭，请先打开')).toBeVisible()
  // With the location service off the card can still be used, and signing in closes it.
  await card.getByRole('button', { name: '签到', exact: true }).click()
  await expect(card).toHaveCount(0)
  const allowPlace = (location: string, accuracy: number) => {
    // Changes the object that the permission handlers return. Denying location while
    // coarseLocation stays granted makes a phone that gives an approximate place.
    Object.assign(granted, { location })
    place = { timestamp: Date.now(), coords: { longitude: 120.15, latitude: 30.27, accuracy } }
  }
  allowPlace('denied', 2000)
  await signIn.click()
  await expect(card.getByRole('alert')).toContainText('只允许了大致位置，请在手机设置中打开精确位置')
  await card.getByRole('button', { name: '取消' }).click()
  allowPlace('granted', 12)
  await signIn.click()
  await card.getByRole('button', { name: '签到', exact: true }).click()
  await expect(page.locator('output')).toContainText('"distance"')

  await page.goto(`${backend.url}/?open=${encodeURIComponent('/pages/developer/controls?only=pictures')}`)
  const field = app.top.locator('[data-state=order]')
  const takePhoto = async () => {
    await field.getByRole('button', { name: '添加图片' }).click()
    await page.getByRole('menuitem', { name: '水印相机' }).click()
  }
  await takePhoto()
  // The camera itself fails here, which has to be reported so that the user can try again.
  await expect(page.getByText('拍照失败，请重试')).toBeVisible()
  photo = { webPath: picture }
  allowPlace('denied', 2000)
  // The camera works now but the place is approximate: the photo is kept all the same, and the
  // user is told why its place is not exact.
  await takePhoto()
  // A blob address means that the photo is still held on the phone.
  await expect(field.getByRole('button', { name: '图片3', exact: true }).locator('img')).toHaveAttribute('src', /^blob:/)
  await expect(page.getByText('只允许了大致位置')).toBeVisible()

  await page.goto(`${backend.url}/?open=${encodeURIComponent('/pages/myInfo/myProblemList')}`)
  await app.top.getByRole('button', { name: '如何布防和撤防' }).click()
  // A canvas appears once the reader and its altered worker have managed without the removed
  // functions; this may take long.
  await expect(app.top.locator('canvas').first()).toBeVisible({ timeout: 20_000 })
})

test('a notice tapped while nobody is signed in is not for the next account', async ({ app, page }) => {
  await beNativePhone(page, { PushModule: { start: () => undefined, registrationId: () => ({ id: 'native-7' }) } })
  await app.start()
  // The sign-in page must be showing first, so that the notice really arrives while there is no
  // account.
  await expect(app.top.getByPlaceholder('请输入账号')).toBeVisible()
  await tapNotice(page, { msgType: '2', uuid: 'u1', username: '朝阳路便利店' })
  await app.logIn('customer')
  await app.top.getByRole('button', { name: '通知' }).click()
  // The notice was dropped at the tap, not kept until somebody signed in.
  await expect(app.top.getByText('暂无记录')).toBeVisible()
})

test('全部清空 removes what the page shows, not what has come in since', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  // The text doubles as the id, so two alarms with different texts are two different notices.
  const alarm = (uuid: string) => ({ msgType: '2', uuid, username: '朝阳路便利店', alarmdescribe: uuid })
  backend.push('customer', alarm('门磁报警'))
  await app.top.getByRole('button', { name: '通知，有新通知' }).click()
  await expect(app.top.getByText('门磁报警')).toBeVisible()
  await app.top.getByRole('button', { name: '全部清空' }).click()
  // Arrives while the confirmation is open, between the wish to clear and the tap that carries it
  // out.
  backend.push('customer', { msgType: '12', uuid: 'u2', id: '1003', content: '李志强离开工作区' })
  // An array of patterns checks number and order as well: the new notice stands above the old one.
  await expect(app.top.locator('.notice')).toHaveText([/离开工作区/, /门磁报警/])
  await page.getByRole('button', { name: '确定' }).click()
  // Clearing covers what was listed when it was asked for, so the later notice survives.
  await expect(app.top.locator('.notice')).toHaveText([/离开工作区/])
  await app.top.locator('.notice').click()
  await expect(app.top).toHaveAttribute('data-path', '/pages/defenseCircle/RegionalRecordMap')
})

test('the search key ends the word that the keyboard still holds, then searches', async ({ app, page, backend }) => {
  await app.start()
  await page.goto(`${backend.url}/?open=${encodeURIComponent('/pages/developer/controls?only=RecordList')}`)
  await app.top.getByPlaceholder('搜索工单').click()
  const keyboard = await page.context().newCDPSession(page)
  // Leaves five characters in composition, with the cursor behind the last one. The field has not
  // received them as finished input, as with a real Chinese keyboard.
  await keyboard.send('Input.imeSetComposition', { text: '第 7 单', selectionStart: 5, selectionEnd: 5 })
  await page.keyboard.press('Enter')
  // One remaining article shows that the search ran with the composed word and not with an empty
  // field.
  await expect(app.top.locator('.paged-list article')).toHaveCount(1)
})
