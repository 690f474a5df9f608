import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import trapeze from '@trapezedev/project'
import { drawPictures } from './pictures.mjs'

process.env.VERBOSE ??= 'false'

/** POST_NOTIFICATIONS is for the push module. */
const permissions = [
  'ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION',
  'CAMERA',
  'RECORD_AUDIO', 'MODIFY_AUDIO_SETTINGS',
  'POST_NOTIFICATIONS',
]

const portrait = ['UIInterfaceOrientationPortrait']

const plist = {
  NSCameraUsageDescription: '用于扫描设备二维码，拍摄工单照片和头像',
  NSPhotoLibraryUsageDescription: '用于从相册选择图片上传',
  NSPhotoLibraryAddUsageDescription: '用于把图片保存到相册',
  NSLocationWhenInUseUsageDescription: '用于现场签到、照片水印和在地图上显示您的位置',
  NSLocationAlwaysAndWhenInUseUsageDescription: '在岗期间用于记录巡逻轨迹，离岗后停止',
  NSMicrophoneUsageDescription: '用于录制有声视频和视频对讲',
  // The track module follows staff on duty while the phone is in their pocket.
  UIBackgroundModes: ['location'],
  UISupportedInterfaceOrientations: portrait,
  'UISupportedInterfaceOrientations~ipad': portrait,
  UIRequiresFullScreen: true,
  UIStatusBarStyle: 'UIStatusBarStyleLightContent',
  CFBundleDevelopmentRegion: 'zh-Hans',
  CFBundleLocalizations: ['zh-Hans'],
}

/** The first iOS whose web view knows all that the app's styles use. */
const lowestIos = '16.4'

/** 3.5.0-beta.1 without what follows 3.5.0, the only part that the App Store takes. */
const plain = (version) => version.split(/[-+]/)[0]

/**
 * Stores want a number that grows with each version: 3.5.0 is 3050099, 3.5.0-beta.1 before it 3050001.
 * What the project has already is passed, also when somebody has written it by hand.
 */
function buildNumber(version, present) {
  const number = plain(version).split('.').reduce((sum, part) => sum * 100 + Number(part), 0) * 100
  const trial = version.split('+')[0].match(/-.*?(\d*)$/)
  return Math.max(number + (trial ? Math.min(98, Number(trial[1])) : 99), (parseInt(present) || 0) + 1)
}

async function open(root, platform) {
  const project = new trapeze.MobileProject(root, platform === 'android' ? { android: { path: 'android' } } : { ios: { path: 'ios/App' } })
  await project.load()
  return project
}

const gradleOf = (root) => join(root, 'android/app/build.gradle')

const versions = {
  // The library reads Gradle files with Java, which not everybody has at hand.
  android: {
    read: (root) => /versionName "(.*)"/.exec(readFileSync(gradleOf(root), 'utf8'))?.[1],
    write: (root, version) => writeFileSync(gradleOf(root), readFileSync(gradleOf(root), 'utf8')
      .replace(/versionName ".*"/, `versionName "${version}"`)
      .replace(/versionCode (\d+|NaN)/, (_, present) => `versionCode ${buildNumber(version, present)}`)),
    named: (version) => version,
  },
  ios: {
    read: async (root) => String((await open(root, 'ios')).ios.getVersion(null, null)),
    async write(root, version) {
      const project = await open(root, 'ios')
      const { ios } = project
      await ios.setVersion(null, null, plain(version))
      await ios.setBuild(null, null, buildNumber(version, await ios.getBuild(null, null)))
      await project.commit()
    },
    named: plain,
  },
}

async function setUpAndroid(root) {
  const project = await open(root, 'android')
  const manifest = project.android.getAndroidManifest()
  for (const name of permissions) manifest.injectFragment('manifest', `<uses-permission android:name="android.permission.${name}" />`)
  // The login lies in the web view's storage.
  manifest.setAttrs('manifest/application', { 'android:allowBackup': 'false' })
  manifest.setAttrs('manifest/application/activity', { 'android:screenOrientation': 'portrait' })

  const resource = async (name) => {
    const file = project.android.getResourceXmlFile(`values/${name}.xml`)
    await file.load()
    return file
  }
  const blue = '@color/ic_launcher_background'
  const colours = await resource('ic_launcher_background')
  colours.replaceFragment('resources/color', '<color name="ic_launcher_background">#288EFF</color>')
  const styles = await resource('styles')
  // Older web views end below the status bar, which then shows the window.
  styles.injectFragment('resources/style[@name="AppTheme.NoActionBar"]', `<item name="android:windowBackground">${blue}</item>`)
  styles.replaceFragment('resources/style[@name="AppTheme.NoActionBarLaunch"]/item', `<item name="windowSplashScreenBackground">${blue}</item>`)
  styles.injectFragment('resources/style[@name="AppTheme.NoActionBarLaunch"]', '<item name="windowSplashScreenAnimatedIcon">@mipmap/ic_launcher_foreground</item>')
  await project.commit()
  await drawPictures(join(root, 'android/app/src/main/res'))
}

async function setUpIos(root) {
  const project = await open(root, 'ios')
  const { ios } = project
  await ios.updateInfoPlist(null, null, plist, { replace: true })
  const xcode = ios.getPbxProject()
  xcode.getFirstProject().firstProject.developmentRegion = '"zh-Hans"'
  xcode.addKnownRegion('"zh-Hans"')
  ios.setBuildProperty(null, null, 'IPHONEOS_DEPLOYMENT_TARGET', lowestIos)
  await project.commit()
  await drawPictures(join(root, 'ios/App/App/Assets.xcassets'))
}

/** Written last: a project without it was never made to its end, or not by this command. */
const recordOf = (root, platform) => join(root, platform, 'set-up.json')
export const isSetUp = (root, platform) => existsSync(recordOf(root, platform))

async function writeVersion(root, platform, version) {
  await versions[platform].write(root, version)
  writeFileSync(recordOf(root, platform), JSON.stringify({ version }))
}

/** Makes a fresh native project this app's own. */
export async function setUpProject(root, platform, version) {
  await (platform === 'android' ? setUpAndroid : setUpIos)(root)
  await writeVersion(root, platform, version)
}

/** Later only the version follows the app's, and only while nobody has changed it by hand. */
export async function renewProject(root, platform, version) {
  const { read, named } = versions[platform]
  const { version: last } = JSON.parse(readFileSync(recordOf(root, platform), 'utf8'))
  if (last !== version && (await read(root)) === named(last)) await writeVersion(root, platform, version)
}
