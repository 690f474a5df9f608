import { expect, test } from 'vitest'
import { withoutNulls } from './withoutNulls'

test('fields that nobody filled in are absent, at any depth; a list keeps its places', () => {
  const record = withoutNulls({ code: 200, data: { name: null, count: 0, text: '', rows: [{ id: '1', phone: null }, null] } })
  expect('name' in record.data).toBe(false)
  expect(record).toStrictEqual({ code: 200, data: { count: 0, text: '', rows: [{ id: '1' }, undefined] } })
  expect(withoutNulls(null)).toBeUndefined()
})
