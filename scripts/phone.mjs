/*
 * Builds the web app and puts it into a native Android or iOS project. A platform folder that is
 * already there is synced and renewed, a missing one is added and set up; one that isSetUp does
 * not accept stops the run before the build. Settings still open only bring a warning at the end.
 */
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { installPackages, must, needNode } from './setUp.mjs'

const platform = process.argv[2]
if (platform !== 'android' && platform !== 'ios') {
  console.error('npm run phone android, or npm run phone ios')
  process.exit(1)
}
needNode(22, 0, 'npm run phone')
process.chdir(fileURLToPath(new URL('..', import.meta.url)))
installPackages()

/**
 * Imported here because static imports would be loaded before installPackages had run.
 */
const { loadEnv } = await import('vite')
const { phoneSettings } = await import('./phone/settings.mjs')
const { isSetUp, renewProject, setUpProject } = await import('./phone/projects.mjs')
const { version } = JSON.parse(readFileSync('package.json', 'utf8'))
const { parseEnv } = await import('node:util')

const isThere = existsSync(platform)
if (isThere && !isSetUp('.', platform)) {
  console.error(`${platform}/ was never made to its end, or in another way. Move it away and run this again to have it made anew.`)
  process.exit(1)
}

console.info('Building the app…')
const { values, open } = phoneSettings(loadEnv('production', process.cwd(), 'VITE_'), parseEnv(readFileSync('.env', 'utf8')))
must('npx', ['vite', 'build', '--logLevel', 'warn'], { env: { ...process.env, ...values } })

/**
 * Without standard input, cap cannot stop to wait for an answer.
 */
const capacitor = (...args) => must('npx', ['cap', ...args], { stdio: ['ignore', 'inherit', 'inherit'] })
if (isThere) {
  capacitor('sync', platform)
  await renewProject('.', platform, version)
} else {
  capacitor('add', platform)
  await setUpProject('.', platform, version)
}

if (open.length) console.warn(`\nStill to be set in .env.local:\n${open.map((line) => `  ${line}`).join('\n')}`)
console.info(`\nThe project is ready: npx cap open ${platform} opens it in ${platform === 'ios' ? 'Xcode' : 'Android Studio'}.`)
