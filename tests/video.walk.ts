/*
 * Plays the cameras of the app in a browser and checks what surrounds the picture: rights and
 * privacy before it, playback, capture and talking during it, and the clearing up after it. The
 * tests that begin at the camera list get there through `openList`, which logs in and stores the
 * app's settings before the page is loaded. The picture opens as a dialog that `layer` finds, and
 * `expectMoving` tells a running film from a still one. Closing goes through `app.back()`, as on a
 * phone.
 */
import type { Page } from '@playwright/test'
import { expect, test, type App } from './app'

// A busy machine takes its time to start a film.
test.describe.configure({ timeout: 60_000 })

/**
 * The last dialog is the topmost when several are open. It is looked up anew at each use, so it
 * follows as layers open and close.
 */
const layer = (page: Page) => page.getByRole('dialog').last()

/**
 * Logs in first and then loads the list by its address, so the page starts with the setting
 * already stored. The value is a JSON string, hence the quotes within the quotes. The first group
 * is unfolded at the end, which makes its cameras reachable.
 */
async function openList(app: App, page: Page, url: string, name: string) {
  await app.start()
  await app.logIn(name)
  await page.evaluate(() => localStorage.setItem('appSetStatus', '"0,0,0,1,1,5"'))
  await page.goto(`${url}/?open=/pages/index/Video_List`)
  await app.top.getByRole('button', { name: /展开/ }).first().click()
}

/** Seconds that the picture moves on within half a second or so. */
const expectMoving = (page: Page) => expect(async () => {
  const video = layer(page).locator('video')
  // The whole block is repeated, with a fresh starting time, until it passes or 20 seconds are
  // over. A film that has not begun gives 0 and 0 and is tried again; 3.2 and 3.6 pass. Any
  // difference counts, also a jump backwards.
  const before = await video.evaluate((element: HTMLVideoElement) => element.currentTime)
  await page.waitForTimeout(400)
  expect(await video.evaluate((element: HTMLVideoElement) => element.currentTime)).not.toBe(before)
}).toPass({ timeout: 20_000 })

test('from the list to the live picture, its playback and back', async ({ app, page, backend }) => {
  await openList(app, page, backend.url, 'manager')
  // A device that is offline gives a message and must not open an empty layer.
  await app.top.getByRole('button', { name: '播放后门通道' }).click()
  await expect(page.getByText('设备不在线')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await app.top.getByRole('button', { name: '播放收银台' }).click()
  await expectMoving(page)

  await layer(page).getByRole('tab', { name: '录像回放' }).click()
  await layer(page).getByRole('button', { name: /^昨天/ }).click()
  await expectMoving(page)
  const moment = layer(page).getByRole('slider')
  const shown = await moment.getAttribute('aria-valuetext')
  await layer(page).getByRole('button', { name: '上一段' }).click()
  await expect(moment).not.toHaveAttribute('aria-valuetext', shown!.slice(0, 5))
  await expectMoving(page)

  // The first picture taken asks for the storage. Agreeing must both save the picture and store
  // the consent under `storagePermission5`.
  await layer(page).getByRole('button', { name: '截图' }).click()
  await page.getByRole('button', { name: '同意使用' }).click()
  await expect(page.getByText('截图已保存到相册')).toBeVisible()
  expect(await app.stored('storagePermission5')).toBe(true)

  // A handle to the element itself, not a locator: the layer is gone when the film is checked
  // below, and a locator would find nothing then.
  const video = await layer(page).locator('video').elementHandle()
  await layer(page).getByRole('button', { name: '全屏' }).click()
  // The first way back leaves the full screen and keeps the layer, the second closes the layer.
  // `exact` makes sure that the button reads as before and not as part of a longer name.
  await app.back()
  await expect(layer(page).getByRole('button', { name: '全屏', exact: true })).toBeVisible()
  await app.back()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // A removed video element could go on playing or loading; it has to be paused and without a
  // source.
  expect(await video!.evaluate((element: HTMLVideoElement) => [element.paused, element.src])).toEqual([true, ''])
  expect(await app.path()).toBe('/pages/index/Video_List')

  await app.top.getByRole('button', { name: '相册' }).click()
  // One picture was taken, so the album must hold one for this camera.
  await expect(layer(page).getByRole('button', { name: /收银台/ })).toHaveCount(1)
})

test('closing the picture ends the microphone and the film, and gives the memory back', async ({ app, page, backend, context }) => {
  await context.grantPermissions(['microphone'])
  // Runs before the scripts of the page at every load, so the app already gets the wrapped
  // functions at its first call.
  await page.addInitScript(() => {
    const open = { addresses: new Set<string>(), tracks: [] as MediaStreamTrack[] }
    const { createObjectURL, revokeObjectURL } = URL
    // Notes each address handed out; the replacement of `revokeObjectURL` below strikes it off
    // again. What remains in the set is memory still held.
    URL.createObjectURL = (content) => {
      const address = createObjectURL(content)
      open.addresses.add(address)
      return address
    }
    URL.revokeObjectURL = (address) => (open.addresses.delete(address), revokeObjectURL(address))
    // Gives a silent stream in place of a real microphone, so the test needs no device. Its tracks
    // are kept, to see later whether the app has stopped them.
    navigator.mediaDevices.getUserMedia = async () => {
      const { stream } = new AudioContext().createMediaStreamDestination()
      open.tracks.push(...stream.getTracks())
      return stream
    }
    // Returns a pair: addresses not given back, and tracks still live. A stopped track has the
    // state `ended` and drops out of the count.
    Object.assign(window, { leftOpen: () => [open.addresses.size, open.tracks.filter((track) => track.readyState === 'live').length] })
  })
  const leftOpen = () => page.evaluate(() => (window as unknown as { leftOpen(): number[] }).leftOpen())

  await openList(app, page, backend.url, 'manager')
  // Both consents are stored beforehand, so that neither talking nor filming is held up by a
  // question.
  await page.evaluate(() => ['CallPermission1', 'storagePermission5'].forEach((key) => localStorage.setItem(key, 'true')))
  await app.top.getByRole('button', { name: '播放收银台' }).click()
  // Two quick taps must lead to one microphone: the pair expected below is one address and one
  // live track, not two.
  await layer(page).getByRole('button', { name: '点击对讲' }).dblclick()
  await expect(layer(page).getByRole('button', { name: '正在对讲' })).toBeVisible()
  expect(await leftOpen()).toEqual([1, 1])
  await layer(page).getByRole('button', { name: '录像', exact: true }).click()
  // Waits until a second has been recorded, so there is something to save when the picture closes.
  await expect(layer(page).getByText('00:01')).toBeVisible()
  // Closes in the middle of talking and filming. The film must still be saved, and both counts
  // must fall to 0.
  await app.back()
  await expect(page.getByText('录像已保存到相册')).toBeVisible()
  expect(await leftOpen()).toEqual([0, 0])
})

test('the question for the microphone ends with the picture that asked', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('customer')
  // Changed on the server, not in the storage, so the reload is needed for the app to learn of it.
  backend.state.generalSettings.set('1001', '0,0,0,1,1,5')
  await page.reload()
  await app.top.getByRole('button', { name: '播放视频' }).click()
  await layer(page).getByRole('button', { name: '点击对讲' }).click()
  await expect(page.getByText('申请获取麦克风权限')).toBeVisible()
  // The question is left unanswered and the user goes elsewhere through the banner. On the way
  // back neither it nor its mask may cover the page.
  backend.push('customer', { msgType: '2', username: '锦绣便利店' })
  await page.locator('button.banner').click()
  await expect(app.top).toHaveAttribute('data-path', /eventhistory$/)
  await app.back()
  await expect(app.top).toHaveAttribute('data-path', /index\/index$/)
  await expect(page.locator('.mask')).toHaveCount(0)
})

test('a lost network is told, and the picture comes back with it', async ({ app, page, backend, context }) => {
  await openList(app, page, backend.url, 'manager')
  await app.top.getByRole('button', { name: '播放收银台' }).click()
  await expectMoving(page)
  await context.setOffline(true)
  await expect(page.getByText('网络已断开，恢复后自动播放')).toBeVisible()
  // Nothing is tapped after this; the picture has to start again on its own.
  await context.setOffline(false)
  await expect(page.getByText('网络已断开，恢复后自动播放')).toBeHidden()
  await expectMoving(page)
})

test('privacy and missing rights keep the picture away', async ({ app, page, backend }) => {
  backend.state.videoRights.set('1003 20001', { preview: '0', playback: '0' })
  await openList(app, page, backend.url, 'manager')
  const camera = app.top.getByRole('button', { name: '播放收银台' })
  // Changed while the list is open and without a reload, so the app has to read the setting at the
  // tap itself.
  await page.evaluate(() => localStorage.setItem('appSetStatus', '"1,0,0,1,1,5"'))
  await camera.click()
  await expect(page.getByText('该用户已设置隐私模式,不能查看视频')).toBeVisible()
  // Privacy is decided first: with it on, the server is not even asked for the right.
  expect(backend.calls.filter(({ method }) => method === 'configurationmgr_api_findright')).toHaveLength(0)

  // With privacy off the same tap goes one check further and fails on the rights withdrawn at the
  // start.
  await page.evaluate(() => localStorage.setItem('appSetStatus', '"0,0,0,1,1,5"'))
  await camera.click()
  await expect(page.getByText('您没有查看实时视频的权限')).toBeVisible()
  await expect(layer(page).locator('video')).toHaveCount(0)
})

test('a host without cameras is told', async ({ app, page, backend }) => {
  // Picks a host to which no video device belongs. The rights for preview and playback are given
  // in the address below, so the missing cameras are the one reason left.
  const bare = backend.state.hosts.find(({ userId }) => !backend.state.videoDevices.some((device) => device.userId === userId))!
  await openList(app, page, backend.url, 'manager')
  await page.goto(`${backend.url}/?open=${encodeURIComponent(`/pages/applicationCenter/videoDetailList?userId=${bare.userId}&preview=1&playback=1`)}`)
  await expect(page.getByText('没有可预览的设备')).toBeVisible()
})

test('a renamed camera has its new name wherever it is listed', async ({ app, page, backend }) => {
  await openList(app, page, backend.url, 'manager')
  await app.top.getByRole('button', { name: '收银台设置' }).click()
  // The second renaming starts from the first new name, so the page must have taken that over and
  // not still hold the old one.
  for (const name of ['前台', '收银区']) {
    // The button is found by its picture, since its name changes with every round.
    await app.top.getByRole('button').filter({ has: page.locator('.icon-tile') }).click()
    await app.top.getByRole('textbox').fill(name)
    await app.top.getByRole('button', { name: '确定' }).click()
    await expect(app.top.getByRole('button', { name })).toBeVisible()
  }
  await app.top.getByRole('button', { name: '收银区' }).click()
  await expect(app.top.getByText('当前名称：收银区')).toBeVisible()
  // Two steps back lead to the list that was open all the time. It must show the new name without
  // being loaded again.
  await app.back()
  await app.back()
  await expect(app.top.getByRole('button', { name: '收银区设置' })).toBeVisible()
})
