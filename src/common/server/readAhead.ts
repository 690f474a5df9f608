import type { CallOptions } from './server'

/** Reads a list before it is needed. Whoever needs it then waits for that, or asks again where nothing came. */
export function readAhead<Row>(read: (options: CallOptions) => Promise<Row[]>, first: CallOptions = { quiet: true }) {
  let coming = read(first).catch((): Row[] => [])
  return async () => {
    const rows = await coming
    if (rows.length) return rows
    const again = await read({ busy: '加载中' })
    coming = Promise.resolve(again)
    return again
  }
}
