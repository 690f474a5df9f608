/**
 * Checks a new password against its confirmation and rates its strength; both functions are pure
 * and independent of each other.
 */
const has = (text: string, pattern: RegExp) => pattern.test(text)

/** The first text that refuses a new password and its confirmation. */
export function checkNewPassword(password: string, confirmation: string) {
  if (!password) return '密码不能为空'
  if (!confirmation) return '确认密码不能为空'
  // Compared before length and content, so a short password with a typing slip is reported as a
  // mismatch.
  if (password !== confirmation) return '密码和确认密码不一致'
  if (password.length < 8 || password.length > 16) return '密码长度8-16位'
  if (!has(password, /[A-Za-z]/)) return '至少一个大小写字母'
  if (!has(password, /\d/)) return '至少一个数字'
}

/** Strength from 1 to 5, as the server keeps it. */
export function passwordLevel(password: string) {
  const lower = has(password, /[a-z]/)
  const upper = has(password, /[A-Z]/)
  const digits = password.match(/\d/g)?.length ?? 0
  const marks = password.match(/[!,@#$%^&*?_~]/g)?.length ?? 0
  const points: [boolean, number][] = [
    [lower, 1],
    [upper, 5],
    [digits > 0, 5],
    [digits > 2, 5],
    [marks > 0, 5],
    [marks > 1, 5],
    [lower && upper, 2],
    [lower && upper && digits > 0, 2],
    [lower && upper && digits > 0 && marks > 0, 2],
  ]
  const score = points.reduce((sum, [held, worth]) => sum + (held ? worth : 0), 0)
  // The points add up to 32 at most, which gives 5, and to 0 for an empty text, which gives 1.
  // `abcDE123,` earns 1+5+5+5+5+2+2+2 = 27, so level 4.
  return Math.floor(score / 8) + 1
}
