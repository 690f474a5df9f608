/*
 * Tries out the shared lists, the filter drawer and the search panel, mostly on a developer page
 * that shows one control by itself. The list tests scroll and touch the real element and then
 * count rows or measure positions, while the search tests steer the order in which answers arrive.
 * The last test uses the event history, into which alarms raised at the backend come while it is
 * open. Several checks would pass too early by themselves, so they stand behind a wait for the
 * event that could break them.
 */
import { test, expect } from './app'

/**
 * The section is part of the inner path, so the whole path is encoded as the value of `open`.
 */
const controls = (section: string) => `/?open=${encodeURIComponent(`/pages/developer/controls?only=${section}`)}`

test('a list pages to its end, survives a lost network and refreshes on a pull', async ({ app, page, backend }) => {
  await app.start()
  await page.goto(backend.url + controls('RecordList'))
  const list = app.top.locator('.paged-list')
  const rows = list.locator('article')
  const toEnd = () => list.evaluate((element) => element.scrollTo(0, element.scrollHeight))
  await expect(rows).toHaveCount(20)

  await page.getByLabel('断开网络').check()
  await toEnd()
  await expect(list.getByText('加载失败，点击重试')).toBeVisible()
  // A failed page must leave the rows already shown in place.
  await expect(rows).toHaveCount(20)

  await page.getByLabel('断开网络').uncheck()
  await list.getByText('加载失败，点击重试').click()
  // The full 20 rows of the first page and the 3 of the last make 23.
  await expect(rows).toHaveCount(23)
  await expect(list.getByText('没有更多数据了')).toBeVisible()

  // Plays a pull from height 300 to 520. The list still stands at its end after the paging, so it
  // is put back to the top first. The moves run in steps of 30 from 310 to 490, seven in number.
  // At the end `touches` is empty because the finger has left, while `changedTouches` still names
  // it.
  await list.evaluate((element) => {
    element.scrollTo(0, 0)
    const pull = (type: string, y: number) => {
      const touch = new Touch({ identifier: 1, target: element, clientX: 100, clientY: y })
      element.dispatchEvent(new TouchEvent(type, { touches: type === 'touchend' ? [] : [touch], changedTouches: [touch], cancelable: true }))
    }
    pull('touchstart', 300)
    for (let y = 310; y < 520; y += 30) pull('touchmove', y)
    pull('touchend', 520)
  })
  // The sign of the refresh must first appear and then go; checking only that it is hidden would
  // also pass if the pull had done nothing.
  await expect(list.locator('.pulled')).toBeVisible()
  await expect(list.locator('.pulled')).toBeHidden()
  // The refreshed rows replace the old ones. Added to them they would make more than 23.
  await expect(rows).toHaveCount(23)

  await app.top.getByPlaceholder('搜索工单').fill('第 7 单')
  // Typing alone does not search; the list changes once Enter is pressed.
  await expect(rows).toHaveCount(23)
  await app.top.getByPlaceholder('搜索工单').press('Enter')
  await expect(rows).toHaveCount(1)
  await app.top.getByRole('tab', { name: '已完成' }).click()
  // The keyword stays in force when the tab changes, and the one order it finds is not among the
  // finished ones.
  await expect(list.getByText('没有找到')).toBeVisible()
})

test('a filter is chosen in the drawer, which the back key closes', async ({ app, page, backend }) => {
  await app.start()
  await page.goto(backend.url + controls('RecordList'))
  const button = app.top.getByRole('button', { name: '筛选' })
  const drawer = page.getByRole('dialog', { name: '筛选' })
  await button.click()
  // This choice is not confirmed with 完成, so closing the drawer by the back key has to drop it,
  // and the button must not be marked as filtered.
  await drawer.getByRole('button', { name: '布防', exact: true }).click()
  await app.back()
  await expect(drawer).toBeHidden()
  await expect(button).not.toHaveClass(/filtered/)

  await button.click()
  await drawer.getByRole('button', { name: '撤防', exact: true }).click()
  // The choice given up earlier must not stand beside the new one.
  await expect(drawer.getByRole('button', { name: '布防', exact: true })).toHaveAttribute('aria-pressed', 'false')
  await drawer.getByRole('button', { name: '完成' }).click()
  await expect(button).toHaveClass(/filtered/)
})

test('several staff stay chosen across searches and are handed back on 确认', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('dispatcher')
  await page.goto(backend.url + controls('SearchPanel'))
  // The developer page prints what the panel handed back as JSON, which makes the result readable
  // from here.
  const answer = app.top.locator('pre')
  const panel = page.getByRole('dialog')
  const box = panel.getByRole('searchbox')
  const open = () => app.top.getByRole('button', { name: 'severalStaff' }).click()

  await open()
  await panel.getByRole('button', { name: /吴浩/ }).click()
  // The search takes 吴浩 out of the visible rows. The choice must be kept apart from the rows, or
  // the count below would be 1.
  await box.fill('孙')
  await box.press('Enter')
  await expect(panel.locator('.row')).toHaveCount(1)
  await panel.getByRole('button', { name: /孙伟/ }).click()
  await expect(panel.getByText('已选择 2 人')).toBeVisible()
  await panel.getByRole('button', { name: '确认' }).click()
  // The people come back in the order in which they were chosen.
  await expect.poll(async () => JSON.parse(await answer.innerText()).map((row: { ainfoRealname: string }) => row.ainfoRealname)).toEqual(['吴浩', '孙伟'])

  await open()
  // The panel opens with the two people handed back before, so a tap on one of them takes him out
  // and leaves one.
  await panel.getByRole('button', { name: /吴浩/ }).click()
  await expect(panel.getByText('已选择 1 人')).toBeVisible()
  await panel.getByRole('button', { name: '取消' }).click()
  // 取消 throws the change away: opened again, the panel has both people.
  await open()
  await expect(panel.getByText('已选择 2 人')).toBeVisible()
})

test('the answer to an older search never replaces a newer one', async ({ app, page, backend }) => {
  await app.start()
  await app.logIn('dispatcher')
  await page.goto(backend.url + controls('SearchPanel'))
  await app.top.getByRole('button', { name: 'staff', exact: true }).click()
  const panel = page.getByRole('dialog')
  const box = panel.getByRole('searchbox')
  // The panel reads a first list on opening. It has to be there before the delay is forced, or
  // that reading would use the delay up.
  await expect(panel.getByRole('button', { name: /吴浩/ })).toBeVisible()

  const method = 'account_api_fuzzysearchAccountByName'
  const searched = (keyword: string) => backend.calls.some((call) => call.method === method && call.params.serachinput === keyword)
  // Holds back one answer, the one to 孙, by 1.2 seconds. The search for 郑 is answered without
  // delay and overtakes it.
  backend.force(method, { delay: 1200 })
  // The keyword is sent encoded, so the request body is searched for its encoded form. Listening
  // begins before the search so that the response cannot be missed.
  const late = page.waitForResponse((response) => response.request().postData()?.includes(encodeURIComponent('孙')) ?? false)
  await box.fill('孙')
  await box.press('Enter')
  // The older search must have reached the server before the newer one is typed; otherwise the
  // delay could fall on the wrong one.
  await expect.poll(() => searched('孙')).toBe(true)
  await box.fill('郑')
  await box.press('Enter')
  await expect(panel.locator('.row')).toHaveText([/郑宇/])
  await late
  // The same check once more, now that the old answer has come in. Without waiting for it the
  // first check would prove nothing about lateness.
  await expect(panel.locator('.row')).toHaveText([/郑宇/])
})

test('a list of thousands shows its rows wherever it is scrolled to, and nothing jumps', async ({ app, page, backend }) => {
  await app.start()
  await page.goto(backend.url + controls('LongList'))
  const list = app.top.locator('.paged-list')
  // The spaces around the number keep row 1 from matching 11 or 100.
  const row = (id: number) => list.locator('article', { hasText: `解放路 ${id} 号` })
  await expect(row(1)).toBeInViewport()
  await list.evaluate((element) => element.scrollTo(0, element.scrollHeight))
  await expect(row(5000)).toBeInViewport()
  await expect(list.getByText('没有更多数据了')).toBeInViewport()

  // Upwards every row is new, some higher than others: each must move by what was scrolled.
  const jumps = await list.evaluate(async (element) => {
    // Resolves after the next frame: the callback runs just before painting, and the timeout
    // inside it just after.
    const painted = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
    const found: number[] = []
    for (let turn = 0; turn < 25; turn++) {
      const { left, top, height } = element.getBoundingClientRect()
      // Takes the row lying at half the height of the list as the mark to measure by, found anew
      // on each turn.
      const seen = document.elementFromPoint(left + 60, top + height / 2)!.closest('.near-row')!
      const before = seen.getBoundingClientRect().top
      element.scrollTop -= 150
      await painted()
      // Scrolling up by 150 must move the row down by 150: from 400 to 550 gives 0. If a row newly
      // drawn above proved 20 higher than assumed and nothing made up for it, the row would land
      // at 570 and give 20.
      found.push(Math.abs(seen.getBoundingClientRect().top - before - 150))
    }
    // Up to one pixel is put down to rounding.
    return found.filter((jump) => jump > 1)
  })
  expect(jumps).toEqual([])

  // Another page lies over it for a while.
  const place = () => list.evaluate((element) => element.scrollTop)
  const left = await place()
  const hide = (display: string) => app.top.evaluate((element, value) => void (element.style.display = value), display)
  // An element without display loses its scroll position, so the list has to restore it when it is
  // shown again.
  await hide('none')
  await hide('')
  expect(await place()).toBe(left)
  await list.evaluate((element) => element.scrollTo(0, 0))
  await expect(row(1)).toBeInViewport()
  // Of 5000 rows fewer than 60 may be in the page at once; otherwise rows far away were not taken
  // out.
  expect(await list.locator('article').count()).toBeLessThan(60)
})

test('an alarm comes into the open list by itself: seen at the top, without moving who has read on or holds a finger on a row', async ({ app, page, backend }) => {
  // Raised before the start, so the list opens with them. The newest stands on top, which is why
  // 25 is in view first.
  for (let number = 1; number <= 25; number++) backend.alarm('57101001', { memo: `报警${number}` })
  await app.start()
  await app.logIn('customer')
  await page.goto(`${backend.url}/?open=/pages/applicationCenter/eventhistory/eventhistory`)
  const list = app.top.locator('.paged-list')
  const row = (number: number) => list.getByText(`报警${number}`, { exact: true })
  await expect(row(25)).toBeInViewport()
  backend.alarm('57101001', { memo: '报警26' })
  await expect(row(26)).toBeInViewport()

  await row(15).scrollIntoViewIfNeeded()
  const place = async () => Math.round((await row(15).boundingBox())!.y)
  const before = await place()
  backend.alarm('57101001', { memo: '报警27' })
  // The new row lies above the visible part, so it is asked to exist and not to be seen.
  await expect(row(27)).toBeAttached()
  // Both heights are rounded, which can make a difference of one pixel without any movement.
  expect(Math.abs((await place()) - before)).toBeLessThan(2)

  await list.evaluate((element) => element.scrollTo(0, 0))
  // `page.touchscreen` offers whole taps only. Holding a finger down needs the start and the end
  // of the touch sent separately, which goes through the browser's debugging protocol.
  const finger = await page.context().newCDPSession(page)
  const { x, y } = (await row(27).boundingBox())!
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 5, y: y + 5 }] })
  const reads = () => backend.calls.filter(({ method }) => method === 'event_api_getHistoryEvent').length
  const read = reads()
  backend.alarm('57101001', { memo: '报警28' })
  // Shows that the list did ask for the new alarm while the finger was down.
  await expect.poll(reads).toBeGreaterThan(read)
  // Leaves the answer time to be drawn. Without the pause the count of 0 would hold simply because
  // nothing had arrived yet.
  await page.waitForTimeout(300)
  await expect(row(28)).toHaveCount(0)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  // Lifting the finger completes a tap on row 27, and its details open. Had row 28 slipped in
  // above, the finger would have been over another event.
  await expect(app.top).toHaveAttribute('data-path', /details/)
  await expect(app.top).toContainText('报警27')
  await app.back()
  // The row held back during the touch appears afterwards.
  await expect(row(28)).toBeInViewport()
})
