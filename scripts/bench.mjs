/*
 * Builds the app twice, in production and in development mode, into separate folders, then runs
 * the benchmark with the Chromium found before the builds.
 */
import { fileURLToPath } from 'node:url'
import { findChromium, installPackages, must } from './setUp.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))
installPackages()
const chromium = findChromium()
must('npx', ['vite', 'build', '--outDir', 'dist-bench', '--logLevel', 'warn'])
must('npx', ['vite', 'build', '--mode', 'development', '--outDir', 'dist-bench-developer', '--logLevel', 'warn'])
must('npx', ['tsx', 'tests/bench.ts'], { env: { ...process.env, CHROMIUM: chromium } })
