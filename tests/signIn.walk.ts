import { expect, test } from './app'

test('first look', async ({ app, page }) => {
  await app.start()
  await page.waitForTimeout(600)
  await page.screenshot({ path: '/tmp/login.png' })
  await app.logIn('customer')
  await page.waitForTimeout(1500)
  await page.screenshot({ path: '/tmp/home.png' })
  await app.start({ fresh: true })
  await page.waitForTimeout(600)
  await page.screenshot({ path: '/tmp/consent.png' })
  expect(1).toBe(1)
})
