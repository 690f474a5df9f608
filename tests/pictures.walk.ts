/*
 * Walks through the picture field in a real browser: photos come from camera or album, are
 * uploaded, and have to outlive a failed upload or a reload. openPictures logs in and opens the
 * controls page, and photo draws the JPEGs that are fed to the file chooser. An image whose src
 * starts with blob: is still on the phone, one with kms comes from the server. The backend's call
 * log and the page's IndexedDB tell what was really sent and kept.
 */
import type { Page } from '@playwright/test'
import { expect, test, type App } from './app'

const upload = 'file_api_updataFlie'

test.use({ permissions: ['geolocation', 'camera'], geolocation: { latitude: 31.2304, longitude: 121.4737 } })

async function openPictures(app: App, page: Page, url: string) {
  await app.start()
  await app.logIn('manager')
  await page.goto(`${url}/?open=${encodeURIComponent('/pages/developer/controls?only=pictures')}`)
  return app.top.locator('[data-state=order]')
}

/** A photo of the given size as a phone's camera hands it over. */
async function photo(page: Page, name: string, colour: string, width = 1200, height = 1600) {
  // Drawn inside the page, because a canvas belongs to the browser and not to Node. Bytes do not
  // travel well out of evaluate, so the picture comes back as a base64 string; split drops the
  // data:image/jpeg;base64 prefix before Buffer.from decodes the rest.
  const data = await page.evaluate(([fill, w, h]) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: w, height: h })
    const pen = canvas.getContext('2d')!
    pen.fillStyle = fill as string
    pen.fillRect(0, 0, canvas.width, canvas.height)
    return canvas.toDataURL('image/jpeg').split(',')[1]
  }, [colour, width, height] as const)
  return { name, mimeType: 'image/jpeg', buffer: Buffer.from(data, 'base64') }
}

test('a watermarked photo goes from consent to the server and is shown from there', async ({ app, page, backend }) => {
  const field = await openPictures(app, page, backend.url)
  await field.getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('menuitem', { name: '水印相机' }).click()
  // Both consents have a button with the same text, so the title of the dialog tells them apart.
  const agree = (title: string) => page.getByRole('alertdialog', { name: title }).getByRole('button', { name: '同意使用' }).click()
  await agree('申请获取相机权限')
  // The wait has to begin before the second consent, since that click opens the chooser and an
  // event fired earlier would be missed.
  const camera = page.waitForEvent('filechooser')
  await agree('申请获取定位权限')
  await (await camera).setFiles(await photo(page, 'site.jpg', '#ffffff'))

  const taken = field.getByRole('button', { name: '图片3', exact: true }).locator('img')
  await expect(taken).toHaveAttribute('src', /^blob:/)
  expect(await app.stored('primissionRecord')).toMatchObject({ cameraPrimissionRecord: { count: 1 }, locationPrimissionRecord: { count: 1 } })

  await app.top.getByRole('button', { name: '上传', exact: true }).click()
  await expect(taken).toHaveAttribute('src', /kms/)
  // The white photo came back with the facts on a dark ground at its foot.
  await expect.poll(() => taken.evaluate((image: HTMLImageElement) => {
    // An image that has not loaded has a natural size of 0. The canvas then gets one pixel,
    // nothing bright is read from it, and the poll tries again.
    const canvas = Object.assign(document.createElement('canvas'), { width: image.naturalWidth || 1, height: image.naturalHeight || 1 })
    const pen = canvas.getContext('2d')!
    pen.drawImage(image, 0, 0)
    // Red alone is enough, as the photo is white. In a picture 1600 high, 0.1 reads row 160, which
    // must still be white, and 0.98 reads row 1568, which must lie on the dark ground.
    const brightness = (y: number) => pen.getImageData(canvas.width - 4, Math.floor(canvas.height * y), 1, 1).data[0]
    return brightness(0.1) > 240 && brightness(0.98) < 120
  })).toBe(true)

  await taken.click()
  await expect(page.locator('.van-image-preview')).toBeVisible()
  // Going back has to close the preview alone; the field being visible afterwards shows that the
  // page under it stayed.
  await app.back()
  await expect(page.locator('.van-image-preview')).toHaveCount(0)
  await expect(field).toBeVisible()
})

test('after a half-failed upload the next try sends only what is missing', async ({ app, page, backend }) => {
  const field = await openPictures(app, page, backend.url)
  await field.getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('menuitem', { name: '从手机相册选择' }).click()
  const album = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '同意使用' }).click()
  await (await album).setFiles([await photo(page, 'a.jpg', '#aa0000'), await photo(page, 'b.jpg', '#0000aa')])
  // Two pictures were there before, so the two new ones make four, and with four the button for
  // adding is gone.
  await expect(field.locator('img')).toHaveCount(4)
  await expect(field.getByRole('button', { name: '添加图片' })).toHaveCount(0)

  const sent = () => backend.calls.filter(({ method }) => method === upload)
  const send = app.top.getByRole('button', { name: '上传', exact: true })
  // One forced refusal meets one of the two uploads. One picture is then marked as not uploaded,
  // though both still show their local blob.
  backend.force(upload, { code: 500, msg: '图片服务繁忙' })
  await send.click()
  await expect(app.top.locator('[data-state=result]')).toHaveText('图片服务繁忙')
  await expect(field.getByText('未上传')).toHaveCount(1)
  await expect(field.locator('img[src^="blob:"]')).toHaveCount(2)
  expect(sent()).toHaveLength(2)

  await send.click()
  await expect(app.top.locator('[data-state=result]')).toHaveText('已上传4张')
  // Two calls from the first try and one from the second: the photo that had arrived is not sent
  // again.
  expect(sent()).toHaveLength(3)
  // Red was chosen before blue, so place 3 must be red and place 4 blue, whichever of them went up
  // last. The canvas of one pixel keeps the top left corner of the photo; the channels are
  // compared with each other because JPEG shifts the exact values.
  const colours = await Promise.all([3, 4].map((place) => field.getByRole('button', { name: `图片${place}`, exact: true }).locator('img').evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const pen = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d')!
    pen.drawImage(image, 0, 0)
    const [red, , blue] = pen.getImageData(0, 0, 1, 1).data
    return red! > blue! ? 'red' : 'blue'
  })))
  expect(colours).toEqual(['red', 'blue'])
})

test('a restart leaves the pictures of drafts alone; a file that is no picture is refused', async ({ app, page, backend }) => {
  await openPictures(app, page, backend.url)
  const draft = app.top.locator('[data-state=draft]')
  await draft.getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('menuitem', { name: '从手机相册选择' }).click()
  const album = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '同意使用' }).click()
  // The first file has the name and type of a JPEG but holds plain text, so it can be told apart
  // by reading it alone. It must not take the good one down with it.
  await (await album).setFiles([{ name: 'a.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') }, await photo(page, 'b.jpg', '#0000aa')])
  await expect(page.getByText('1张图片无法读取，请换一张')).toBeVisible()
  await expect(draft.locator('img')).toHaveCount(1)

  const slot = app.top.getByRole('figure', { name: '门头照' })
  await slot.getByRole('button', { name: '添加图片' }).click()
  // Consent was given for the draft and is not asked again, so here the menu item itself opens the
  // chooser.
  const again = page.waitForEvent('filechooser')
  await page.getByRole('menuitem', { name: '从手机相册选择' }).click()
  await (await again).setFiles(await photo(page, 'c.jpg', '#00aa00'))
  await expect(slot.locator('img')).toHaveAttribute('src', /kms/)

  const kept = () => page.evaluate(async () => {
    const ended = (request: IDBRequest) => new Promise<any>((resolve) => (request.onsuccess = () => resolve(request.result)))
    const base = await ended(indexedDB.open('files'))
    return ended(base.transaction('files').objectStore('files').count())
  })
  // Both photos are in the database, even the one that is already shown from the server. The
  // reload clears that one away and leaves the draft's, which goes when the draft's picture is
  // deleted: 2, 1, 0.
  expect(await kept()).toBe(2)
  await page.reload()
  // The width of 1200 shows that the photo itself was read back, not just an empty image element.
  await expect(draft.locator('img')).toHaveJSProperty('naturalWidth', 1200)
  await expect.poll(kept).toBe(1)
  await draft.getByRole('button', { name: '删除图片1' }).click()
  await expect.poll(kept).toBe(0)
})
