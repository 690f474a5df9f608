/**
 * For questions whose late answers must not undo newer ones: each question calls `begin`, and what that
 * gives tells whether no other has begun since.
 */
export function newestOnly() {
  let last = 0
  return function begin() {
    const mine = ++last
    return () => mine === last
  }
}
