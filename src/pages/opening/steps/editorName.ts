import { NODE_ENV } from '@/common/environment'
import { account } from '@/common/session'

/** Under which an editor keeps what was typed and not yet handed back. */
export const editorName = (...parts: (string | number | undefined)[]) => [NODE_ENV, account().accId, ...parts].join('/')
