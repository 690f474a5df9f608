import { plainTime } from '@/common/format/dates'
import { storeNotice } from '@/common/kept/notices'
import { withoutNulls } from '@/common/server/withoutNulls'
import { noticeOf, type PushMessage } from './noticeKinds'

/** Keeps a push message for the notification centre, unless its kind only rings. */
export const keepMessage = (message: PushMessage) => storeNotice(noticeOf(withoutNulls(message), plainTime()))
