import { spawnSync } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'

export function run(command, args, options = {}) {
  const windows = process.platform === 'win32'
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', shell: windows, ...options })
  if (error) throw error
  return status ?? 1
}

export function must(command, args, options) {
  const status = run(command, args, options)
  if (status) process.exit(status)
}

export function needNode(major, minor, who) {
  const [ownMajor, ownMinor] = process.versions.node.split('.').map(Number)
  if (ownMajor > major || (ownMajor === major && ownMinor >= minor)) return
  console.error(`${who} needs Node.js ${major}.${minor} or newer; this is ${process.versions.node}.`)
  process.exit(1)
}

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  needNode(20, 19, 'The app')
  const installed = 'node_modules/.package-lock.json'
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync('package-lock.json').mtimeMs) return
  console.info('Installing packages…')
  // Only `npm run phone` uses the package that wants a newer Node: no warning about it here.
  must('npm', ['ci', '--no-audit', '--no-fund', '--loglevel', 'error'])
}

function newest(path) {
  const entry = statSync(path)
  return entry.isDirectory() ? Math.max(...readdirSync(path).map((name) => newest(join(path, name))), 0) : entry.mtimeMs
}

/** Builds the app with the developer's extras, which must not reach a phone: `dist` stays without them. */
export function buildApp() {
  const sources = ['src', 'public', 'index.html', 'vite.config.ts', 'package-lock.json', '.env', '.env.local'].filter((path) => existsSync(path))
  const built = 'dist-local/index.html'
  if (existsSync(built) && statSync(built).mtimeMs > Math.max(...sources.map(newest))) return
  console.info('Building the app…')
  must('npx', ['vite', 'build', '--mode', 'development', '--outDir', 'dist-local', '--logLevel', 'warn'])
}

function onPath(names) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find((file) => existsSync(file))
}

/** A Chromium from the setting CHROMIUM, from the PATH, or installed now. */
export function findChromium() {
  const found = process.env.CHROMIUM || onPath(['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'])
  if (found) return found
  console.info('Installing Chromium…')
  const debian = process.getuid?.() === 0 && onPath(['apt-get'])
  if (debian && run('apt-get', ['update', '-qq']) === 0) {
    run('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk'], { env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }, stdio: ['ignore', 'ignore', 'inherit'] })
    const installed = onPath(['chromium'])
    if (installed) return installed
  }
  must('npx', ['playwright', 'install', 'chromium'])
  return ''
}
