/*
 * Runs type check, lint, unit tests and browser tests in turn; the first that fails ends the run
 * with its status.
 */
import { fileURLToPath } from 'node:url'
import { buildApp, findChromium, installPackages, must } from './setUp.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))
installPackages()
must('npx', ['vue-tsc', '--noEmit'])
must('npx', ['oxlint'])
must('npx', ['vitest', 'run'])
// The browser tests come after a build, which is skipped when it is newer than its sources.
buildApp()
must('npx', ['playwright', 'test'], { env: { ...process.env, CHROMIUM: findChromium() } })
