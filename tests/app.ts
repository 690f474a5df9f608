import { test as base, expect, type Page } from '@playwright/test'
import { startBackend, type Backend } from '../backend/server'

export const password = '123456a'

/** Storage of a phone whose user has agreed and seen the guide. */
const settled = { 'phone:privacyConsent': true, privacy: true, launchFlag: true }

export interface App {
  /** Starts the app with the given storage beside the settled user's; `fresh` starts a new phone. */
  start(options?: { os?: 'ios' | 'android'; stored?: Record<string, unknown>; fresh?: boolean }): Promise<void>
  logIn(name: string): Promise<void>
  /** The page on top of the stack. */
  top: ReturnType<Page['locator']>
  path(): Promise<string | null>
  stored(key: string): Promise<unknown>
  back(): Promise<void>
}

/** The app on one phone; a walk may have several. What goes wrong in its scripts is added to `problems`. */
export function appOn(page: Page, backend: Backend, problems: string[]): App {
  page.on('pageerror', (error) => problems.push(error.message))
  // Errors of taps, hooks and watchers reach the console only; a failed request is the browser's own line there.
  page.on('console', (line) => {
    if (line.type() === 'error' && !line.text().startsWith('Failed to load resource')) problems.push(line.text())
  })
  const top = page.locator('.page:not([inert], [class*="leave"])')
  return {
    top,
    async start({ os = 'android', stored = {}, fresh = false } = {}) {
      await page.goto(`${backend.url}/icon.svg`)
      await page.evaluate((values) => {
        localStorage.clear()
        for (const [key, value] of Object.entries(values)) localStorage.setItem(key, JSON.stringify(value))
      }, { ...(fresh ? {} : settled), ...stored })
      await page.goto(`${backend.url}/?os=${os}`)
    },
    async logIn(name) {
      await top.getByPlaceholder('请输入账号').fill(name)
      await top.getByPlaceholder('请输入密码').fill(password)
      await top.getByRole('checkbox').click()
      await top.getByRole('button', { name: /点击登录/ }).click()
      await expect(top).toHaveAttribute('data-path', /index\/index$/)
    },
    path: () => top.getAttribute('data-path'),
    stored: (key) => page.evaluate((name) => JSON.parse(localStorage.getItem(name) ?? 'null'), key),
    back: async () => void (await page.evaluate(() => history.back())),
  }
}

export const test = base.extend<{ backend: Backend; app: App }, { server: Backend }>({
  server: [
    async ({}, use) => {
      const backend = await startBackend({ dist: process.env.DIST ?? 'dist-local' })
      await use(backend)
      await backend.close()
    },
    { scope: 'worker' },
  ],
  backend: async ({ server }, use) => {
    server.reset()
    await use(server)
  },
  app: async ({ page, backend }, use) => {
    const problems: string[] = []
    await use(appOn(page, backend, problems))
    expect(problems).toEqual([])
  },
})

export { expect }
