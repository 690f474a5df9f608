/*
 * Runs the *.walk.ts tests on a phone-sized touch screen, with results kept apart for each DIST.
 * Traces come from a first retry, so only CI, which retries once, records them.
 */
import { defineConfig } from '@playwright/test'

// The phones and the operator's server go by the same clock.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${process.env.DIST ?? 'dist-local'}`,
  testMatch: '**/*.walk.ts',
  fullyParallel: true,
  workers: process.env.CI ? 4 : '50%',
  retries: process.env.CI ? 1 : 0,
  timeout: 30_000,
  expect: { timeout: 7000 },
  reporter: 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    trace: 'on-first-retry',
    launchOptions: { executablePath: process.env.CHROMIUM || undefined },
  },
})
