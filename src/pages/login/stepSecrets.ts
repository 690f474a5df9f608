let waiting = ''

/** Hands a typed password to the next step, which takes it once; it never stands in an address or in storage. */
export function handOverPassword(password: string) {
  waiting = password
}

export function takePassword() {
  const password = waiting
  waiting = ''
  return password
}
