import { getImgByRelUrl } from '@/common/server/environment'
import { account } from '@/common/server/session'
import type { Query } from '@/platform/pages/pages'

/** Shows a stored file, or one with an address of its own, with the reader's name over it. */
export const openFile = (page: { openPage(address: string, query?: Query): unknown }, stored: string) =>
  page.openPage('/pages/filePreviewPage/filePreviewOfiOS', { title: '文件预览', url: /^https?:/.test(stored) ? stored : getImgByRelUrl(stored), warter: account().ainfoRealname })
