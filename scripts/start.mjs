/*
 * Brings packages and the built app up to date, then runs the back-end.
 */
import { fileURLToPath } from 'node:url'
import { buildApp, installPackages, must } from './setUp.mjs'

// The steps below use paths relative to the project's root.
process.chdir(fileURLToPath(new URL('..', import.meta.url)))
installPackages()
buildApp()
must('npx', ['tsx', 'backend/main.ts'])
