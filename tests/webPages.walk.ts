/*
 * Browser walks through two embedded web views, run against a backend whose state and call log the
 * tests read directly. The first sends a repair request with an album photo and then checks that a
 * message from outside the frame fetches none. The second opens a document whose first image
 * request fails, reloads it and inspects the drawn pixels.
 */
import { expect, test } from './app'
import { photo } from './orderSteps'

test('the repair page gets the photo that it asks for; other pages get none', async ({ app, backend, page }) => {
  backend.state.chosenShortcuts.set('1001', ['31'])
  await app.start()
  await app.logIn('customer')
  await app.top.getByText('报修', { exact: true }).click()
  await expect(app.top.getByRole('heading', { name: '报装/报修' }).first()).toBeVisible()
  const web = app.top.frameLocator('iframe')
  // A tap into a frame that still slides in lands beside its button.
  await expect(page.locator('[class*="-enter-active"]')).toHaveCount(0)

  // Listen before the click, or a chooser that opens early is missed; it is awaited only after
  // consent.
  const album = page.waitForEvent('filechooser')
  await web.getByRole('button', { name: '从相册选择' }).click()
  const consent = page.getByRole('button', { name: '同意使用' })
  await consent.click()
  await (await album).setFiles(photo)
  await expect(web.getByRole('img', { name: /^\/kms\/upload/ })).toBeVisible()

  const uploads = () => backend.calls.filter(({ endpoint }) => endpoint === 'upload').length
  const before = uploads()
  // Posted by the top page to itself, not by the frame.
  await page.evaluate(() => window.postMessage({ action: 'getGalleryMethod' }, '*'))
  // A count of 0 passes at once, so a late consent dialog needs time to appear.
  await page.waitForTimeout(300)
  await expect(consent).toHaveCount(0)
  expect(uploads()).toBe(before)

  await web.getByRole('textbox', { name: '故障描述' }).fill('探测器不亮')
  await web.getByRole('button', { name: '提交' }).click()
  await expect(web.getByText('提交成功')).toBeVisible()
  expect([...backend.state.repairRequests.values()]).toEqual([{ accId: '1001', text: '探测器不亮', pictures: [expect.stringContaining('/kms/upload/')] }])
})

test('a question opens its document, with the reader\'s name over it; a lost one can be asked for again', async ({ app, backend, page }) => {
  await app.start()
  await app.logIn('customer')
  await page.goto(`${backend.url}/?open=/pages/myInfo/myProblemList`)
  // Only the first request is aborted, so the reload gets through.
  await page.route('**/api/file/img**', (route) => route.abort(), { times: 1 })
  await app.top.getByRole('button', { name: '如何布防和撤防' }).click()
  await app.top.getByRole('button', { name: '重新加载' }).click()
  const sheet = app.top.getByRole('img', { name: '第1页' })
  // Dark signs on the white sheet: the text is there, its font included.
  await expect.poll(() => sheet.evaluate((canvas: HTMLCanvasElement) => {
    // getImageData throws on a zero size, hence at least 1 by 1.
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width || 1, Math.ceil(canvas.height / 3) || 1)
    // Four bytes per pixel: places 0, 4, 8 are the reds, so each pixel counts once.
    return data.filter((value, place) => place % 4 === 0 && value < 90).length
  }), { timeout: 15_000 }).toBeGreaterThan(1500)
})
