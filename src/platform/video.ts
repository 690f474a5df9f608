/** The video module takes the account's video key before it can show a camera. */
export function startVideo(account?: { servicespYS7AppKey2?: string }) {
  return !!account?.servicespYS7AppKey2
}
