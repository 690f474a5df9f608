import { storage } from '@/platform/storage/storage'

type EnvironmentName = 'development' | 'test' | 'gray' | 'online'

const settings = import.meta.env as unknown as Record<string, string | undefined>

/** Fixed for the life of the app; another choice takes effect after a restart. */
export const NODE_ENV = storage.get<EnvironmentName>('nodeEnv') || 'online'

const server = settings[`VITE_${NODE_ENV.toUpperCase()}_SERVER`] ?? ''

export const configURL = {
  unBaseURL: `${server}/internetmgr/api/service/uncheck.do`,
  unTokenBaseURL: `${server}/internetmgr/api/service/unchecktoken.do`,
  BaseURL: `${server}/internetmgr/api/service/check.do`,
  viewImgAddress: `${server}/internetmgr/api/file/img`,
  kServicewebBaseUrl: settings[`VITE_${NODE_ENV.toUpperCase()}_WEB`] || location.origin,
  updataFlie: `${server}/internetmgr/api/file/uploadFile.do`,
}

export const keys = { appKey: settings.VITE_APP_KEY!, appSecret: settings.VITE_APP_SECRET! }
export const loginSecret = settings.VITE_LOGIN_SECRET!

/** The address from which the image server gives a stored picture; image instructions may follow it with "&". */
export const getImgByRelUrl = (relative: string) => `${configURL.viewImgAddress}?url=${encodeURIComponent(relative)}`

/** Stored pictures are never uploaded again; any other path is a file of this phone. */
export const isStoredPicture = (path: string) => path.includes('kms')

export const pictureAddress = (path: string) => (isStoredPicture(path) ? getImgByRelUrl(path) : path)
