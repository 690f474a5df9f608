import { plainTime } from '@/common/dates'
import { storeNotice } from '@/common/notices'
import { noticeOf, type PushMessage } from './noticeKinds'

/** Keeps a push message for the notification centre, unless its kind only rings. */
export const keepMessage = (message: PushMessage) => storeNotice(noticeOf(message, plainTime()))
