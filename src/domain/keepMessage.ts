import { plainTime } from '@/common/dates'
import { storeNotice } from '@/common/notices'
import { withoutNulls } from '@/common/withoutNulls'
import { noticeOf, type PushMessage } from './noticeKinds'

/** Keeps a push message for the notification centre, unless its kind only rings. */
export const keepMessage = (message: PushMessage) => storeNotice(noticeOf(withoutNulls(message), plainTime()))
