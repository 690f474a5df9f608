/** Lets an action run only once at a time; a tap that comes meanwhile does nothing. */
export function oneAtATime<Arguments extends unknown[], Result>(action: (...args: Arguments) => Promise<Result>) {
  let running = false
  return async (...args: Arguments): Promise<Result | undefined> => {
    if (running) return undefined
    running = true
    try {
      return await action(...args)
    } finally {
      running = false
    }
  }
}
