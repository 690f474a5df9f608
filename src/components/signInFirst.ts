import { toast } from '@/platform/overlays/dialogs'

/** What begins to work with an account. */
export const signInFirst = () => toast('请登录后重试')
