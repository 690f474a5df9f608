/*
 * Checks the paging engine against loaders that live in the test. Some answer at once; others wait
 * until the test settles each call by hand, so that replies can come late, in the wrong order or
 * as failures. Rows are running numbers, which makes a gap, a repeated page or a wrong order show
 * in one comparison.
 */
import { describe, expect, it } from 'vitest'
import { usePagedRows, type PageOfRows } from './usePagedRows'

const numbers = (from: number, count: number) => Array.from({ length: count }, (_, index) => from + index)

/** A loader whose replies the test gives by hand. */
function scripted() {
  const calls: { page: number; size: number; reply: (rows: PageOfRows<number>) => Promise<void>; fail: () => Promise<void> }[] = []
  // A timer fires only after the waiting promise callbacks, so the list has dealt with the reply
  // before the test looks at it.
  const settled = () => new Promise<void>((resolve) => setTimeout(resolve))
  const load = (page: number, size: number) =>
    new Promise<PageOfRows<number>>((resolve, reject) =>
      calls.push({ page, size, reply: (rows) => (resolve(rows), settled()), fail: () => (reject(new Error('offline')), settled()) }))
  return { calls, load }
}

describe('paged rows', () => {
  // The sizes are the rows of each reply, and their count is the number of requests allowed. With
  // 20 rows and no total, two full pages leave the end open, and an empty third one settles it.
  it.each([
    ['a total of 23', 23, true, [10, 10, 3]],
    ['a last page that is short', 23, false, [10, 10, 3]],
    ['a full last page without a total', 20, false, [10, 10, 0]],
    ['nothing at all', 0, true, [0]],
    ['a total that the server never reaches', 40, true, [10, 0]],
  ])('ends after %s', async (_, total, told, sizes) => {
    let calls = 0
    const list = usePagedRows(async (page, size) => ({ rows: numbers((page - 1) * size, sizes[calls++]), total: told ? total : undefined }))
    await list.reload()
    // More turns than any case needs: those after the end must not ask again.
    for (let turn = 0; turn < 6; turn++) await list.more()
    expect(calls).toBe(sizes.length)
    expect(list.ended.value).toBe(true)
    expect(list.rows.value).toEqual(numbers(0, sizes.reduce((sum, count) => sum + count)))
  })

  it('asks for one page at a time and drops the reply of an older question', async () => {
    const { calls, load } = scripted()
    const list = usePagedRows(load)
    void list.reload()
    void list.more()
    expect(calls).toHaveLength(1)
    void list.reload()
    await calls[1].reply({ rows: numbers(100, 10) })
    await calls[0].reply({ rows: numbers(0, 10) })
    expect(list.rows.value).toEqual(numbers(100, 10))
    expect(list.phase.value).toBe('idle')
  })

  it('keeps the rows when a page fails, and asks for the same page again', async () => {
    const { calls, load } = scripted()
    const list = usePagedRows(load)
    void list.reload()
    await calls[0].reply({ rows: numbers(0, 10) })
    // The failure is also thrown on to the caller; left uncaught, it would fail the run.
    list.more().catch(() => {})
    await calls[1].fail()
    expect(list.phase.value).toBe('failed')
    expect(list.rows.value).toHaveLength(10)
    void list.more()
    expect(calls[2].page).toBe(2)
    await calls[2].reply({ rows: numbers(10, 10) })
    expect(list.rows.value).toEqual(numbers(0, 20))
  })

  it('refreshes as many rows as it holds and goes on behind them', async () => {
    const { calls, load } = scripted()
    const list = usePagedRows(load)
    void list.reload()
    await calls[0].reply({ rows: numbers(0, 10), total: 50 })
    void list.more()
    await calls[1].reply({ rows: numbers(10, 10), total: 50 })
    void list.refresh()
    // Two pages of 10 come back as one of 20. They still count as two, so the next request is page
    // 3 at the usual size.
    expect(calls[2]).toMatchObject({ page: 1, size: 20 })
    expect(list.rows.value).toHaveLength(20)
    await calls[2].reply({ rows: numbers(0, 20), total: 50 })
    void list.more()
    expect(calls[3]).toMatchObject({ page: 3, size: 10 })
  })
  it('brings back every row of a long list, also after a refresh that failed halfway', async () => {
    const asked: number[] = []
    let offline = false
    const list = usePagedRows(async (page, size) => {
      asked.push(size)
      if (offline && page === 2) throw new Error('offline')
      return { rows: numbers((page - 1) * size, Math.min(size, 500 - (page - 1) * size)), total: 500 }
    })
    await list.reload()
    while (list.rows.value.length < 260) await list.more()
    offline = true
    await list.refresh().catch(() => {})
    expect(list.rows.value).toHaveLength(260)
    offline = false
    asked.length = 0
    await list.more()
    // The failed refresh left page 1 as the one to repeat. 260 rows are wanted and one request
    // brings at most 100, so three are needed.
    expect(asked).toEqual([100, 100, 100])
    // The 300 rows count as 30 pages of 10; this asks for page 31.
    await list.more()
    expect(list.rows.value).toEqual(numbers(0, 310))
  })
})
