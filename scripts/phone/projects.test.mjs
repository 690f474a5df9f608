/*
 * Sets up real Android and iOS projects from Capacitor's templates in a temporary folder and reads
 * the resulting files back as text. The projects are made once and then shared, so the tests
 * depend on their order: the first ones check a fresh set-up of 3.3.15, the later ones change
 * versions and even remove a permission by hand. What one test leaves in the build files and in
 * the recorded version is where the next one begins.
 */
import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { renewProject, setUpProject } from './projects.mjs'

const root = mkdtempSync(join(tmpdir(), 'phone-'))
const at = (path) => join(root, path)
const read = (path) => readFileSync(at(path), 'utf8')

// The command line makes its projects from these; it wants a newer Node than the tests.
beforeAll(async () => {
  // For iOS the folder and the template go by different names. `tar -C` wants the folder to exist,
  // and the path of the archive is relative, so the tests have to run from the project's root.
  for (const [platform, template] of [['android', 'android'], ['ios', 'ios-spm']]) {
    mkdirSync(at(platform))
    execFileSync('tar', ['xzf', `node_modules/@capacitor/cli/assets/${template}-template.tar.gz`, '-C', at(platform)])
    await setUpProject(root, platform, '3.3.15')
  }
}, 30_000)
afterAll(() => rmSync(root, { recursive: true }))

const manifest = 'android/app/src/main/AndroidManifest.xml'
const plist = 'ios/App/App/Info.plist'
const allowed = (name) => `<uses-permission android:name="android.permission.${name}" />`
/**
 * Matches a key whose value is one string holding the text, alone or in an array. The next key or
 * the end of the dict must follow at once, so a second entry in the array, such as a landscape
 * orientation beside Portrait, makes the match fail.
 */
const entry = (key, text) => new RegExp(`<key>${key}</key>\\s*(<array>\\s*)?<string>[^<]*${text}[^<]*</string>(\\s*</array>)?\\s*<(key|/dict)`)

test.each([
  ['signing in on site', manifest, allowed('ACCESS_FINE_LOCATION')],
  ['an approximate place', manifest, allowed('ACCESS_COARSE_LOCATION')],
  ['scanning', manifest, allowed('CAMERA')],
  ['talking through a camera', manifest, allowed('RECORD_AUDIO')],
  ['the sound of a talk', manifest, allowed('MODIFY_AUDIO_SETTINGS')],
  ['notices', manifest, allowed('POST_NOTIFICATIONS')],
  ['a login that stays out of back-ups', manifest, 'android:allowBackup="false"'],
  ['a page that never turns', manifest, 'android:screenOrientation="portrait"'],
  ['photos and scanning', plist, entry('NSCameraUsageDescription', '扫描')],
  ['the album', plist, entry('NSPhotoLibraryUsageDescription', '相册')],
  ['saving pictures', plist, entry('NSPhotoLibraryAddUsageDescription', '相册')],
  ['signing in on site', plist, entry('NSLocationWhenInUseUsageDescription', '签到')],
  ['tracks', plist, entry('NSLocationAlwaysAndWhenInUseUsageDescription', '在岗')],
  ['tracks with the phone put away', plist, entry('UIBackgroundModes', 'location')],
  ['talking through a camera', plist, entry('NSMicrophoneUsageDescription', '对讲')],
  ['a page that never turns', plist, entry('UISupportedInterfaceOrientations', 'Portrait')],
  ['Chinese questions', plist, entry('CFBundleDevelopmentRegion', 'zh-Hans')],
])('for %s, %s says so', (_, file, line) => expect(read(file)).toMatch(line))

test('an iPhone icon is opaque and the app\'s own blue', async () => {
  const icon = sharp(at('ios/App/App/Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png'))
  // Without alpha a pixel is three raw bytes, so the comparison below with #288EFF would also fail
  // on a fourth. The pixel is taken close to the corner, where the background is expected.
  expect(await icon.metadata()).toMatchObject({ width: 1024, hasAlpha: false })
  expect([...(await icon.extract({ left: 5, top: 5, width: 1, height: 1 }).raw().toBuffer())]).toEqual([0x28, 0x8e, 0xff])
})

const gradle = 'android/app/build.gradle'
const xcode = 'ios/App/App.xcodeproj/project.pbxproj'

test('the version follows the app until somebody writes another; nothing else is touched again', async () => {
  // Stands for an edit by hand: a renewal that ran the whole set-up again would put the permission
  // back.
  const own = read(manifest).replace(allowed('CAMERA'), '')
  writeFileSync(at(manifest), own)
  expect(read(gradle)).toMatch(/versionCode 3031599\s+versionName "3\.3\.15"/)
  await renewProject(root, 'android', '3.4.0')
  expect(read(gradle)).toMatch(/versionCode 3040099\s+versionName "3\.4\.0"/)

  // The record still says 3.4.0 while the file now says 3.4.0-trial, so the renewal takes the
  // version for somebody's own and leaves it.
  writeFileSync(at(gradle), read(gradle).replace('3.4.0', '3.4.0-trial'))
  await renewProject(root, 'android', '3.5.0')
  expect(read(gradle)).toContain('versionName "3.4.0-trial"')
  expect(read(manifest)).toBe(own)
  // File and record must agree again, or the Android run below would have each of its renewals
  // skipped.
  writeFileSync(at(gradle), read(gradle).replace('3.4.0-trial', '3.4.0'))
})

test.each([
  ['android', gradle, /versionCode (\d+)/, (version) => `versionName "${version}"`],
  // The App Store takes three numbers only.
  ['ios', xcode, /CURRENT_PROJECT_VERSION = (\d+)/, (version) => `MARKETING_VERSION = ${version.split('-')[0]};`],
])('%s: the stores\' number grows with each version, trial versions and one written by hand included', async (platform, file, number, name) => {
  const numberNow = () => Number(number.exec(read(file))?.[1])
  let last = numberNow()
  // 3.5.0-1 gives 3050001. The beta reckons to the same number and the rc too, so they get one
  // more than what is present: 3050002 and 3050003. 3.5.0 then gives 3050099.
  for (const version of ['3.5.0-1', '3.5.0-beta.1', '3.5.0-rc.1', '3.5.0', '3.5.1-1', '3.5.1', 'by hand', '3.5.2', '3.6.0']) {
    // Changes the number but not the version's name, so renewals go on. From 7000000 the reckoned
    // 3050299 of 3.5.2 is too low, and 7000001 is written instead.
    if (version === 'by hand') writeFileSync(at(file), read(file).replaceAll(String(last), '7000000'))
    else {
      await renewProject(root, platform, version)
      expect(read(file)).toContain(name(version))
    }
    expect(numberNow(), version).toBeGreaterThan(last)
    last = numberNow()
  }
}, 30_000)
