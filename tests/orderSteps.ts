/*
 * Builds reusable phone actions for walk tests: calling a builder does nothing yet, it returns a
 * Step that acts once it is given the app and the page. Rows are looked up in the top page, while
 * the sheets and panels they open are looked up in the whole document. The photo and clock helpers
 * run at once instead.
 */
import type { Page } from '@playwright/test'
import { expect, type App } from './app'

/** One thing that a person does on a phone. */
export type Step = (app: App, page: Page) => Promise<unknown>

/** Each opens the row that is called `field`. */
export const choose = (field: string, option: string): Step => async (app, page) => {
  // The space after the field keeps a longer label that starts with the same characters from
  // matching.
  await app.top.getByRole('button', { name: new RegExp(`^${field} `) }).click()
  await page.getByRole('radio', { name: option, exact: true }).click()
}
export const now = (field: string): Step => async (app, page) => {
  await app.top.getByRole('button', { name: new RegExp(`^${field} `) }).click()
  await page.getByRole('button', { name: '确定' }).click()
}
export const type = (field: string, text: string): Step => (app) => app.top.getByRole('textbox', { name: field }).fill(text)
export const tap = (option: string): Step => (app) => app.top.getByRole('radio', { name: option, exact: true }).click()

const found = (page: Page, name: string) => page.locator('.panel').getByRole('button', { name })

export const host: Step = async (app, page) => {
  await app.top.getByRole('button', { name: '选择主机' }).click()
  await found(page, '57101001').click()
  await expect(app.top.getByRole('button', { name: '主机编号 57101001' })).toBeVisible()
}

export const workers = (field: string, ...names: string[]): Step => async (app, page) => {
  await app.top.getByRole('button', { name: new RegExp(`^${field} `) }).click()
  for (const name of names) await found(page, name).click()
  // A single name needs no confirming tap; two or more are collected first and confirmed together.
  if (names.length > 1) await page.getByRole('button', { name: '确认' }).click()
  for (const name of names) await expect(app.top.getByText(name, { exact: true })).toBeVisible()
}

export const photo = {
  name: 'site.png',
  mimeType: 'image/png',
  buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64'),
}

export async function addPhoto(app: App, page: Page, field = app.top.getByRole('button', { name: '添加图片' }).first()) {
  await field.click()
  // Listening starts before the tap, because a chooser that opened earlier than the listener would
  // be missed.
  const album = page.waitForEvent('filechooser')
  await page.getByRole('menuitem', { name: '从手机相册选择' }).click()
  await (await album).setFiles(photo)
}

/** A page's buttons rest for three seconds after each tap. */
export const rest = (page: Page) => page.clock.runFor(3100)
