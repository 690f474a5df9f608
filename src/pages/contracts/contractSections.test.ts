/*
 * Builds section lists from small replies and looks at titles, single rows and picture counts; the
 * `false` entries are skipped before anything is compared.
 */
import { expect, test } from 'vitest'
import { contractSections, type ContractReply } from './contractSections'

const titles = (reply: ContractReply) => contractSections(reply).flatMap((section) => (section ? [section.title] : []))
const rowOf = (reply: ContractReply, label: string) =>
  contractSections(reply).flatMap((section) => (section && section.rows) || []).find((row) => row && row[0] === label)

test('contract and invoices are shown once there is a contract', () => {
  expect(titles({})).toEqual(['方案设计'])
  expect(titles({ contract: {}, invoice: undefined })).toEqual(['方案设计'])
  expect(titles({ contract: { signTime: '2026-01-01' } })).toEqual(['方案设计', '合同信息', '开票信息'])
})

test('the approval number is left out of a standard contract only', () => {
  // An empty string drops the row, while a missing number keeps it with its fallback, as the next
  // case shows.
  expect(rowOf({ contract: { processNo: '' } }, '合同审批流程编号')).toBeUndefined()
  expect(rowOf({ contract: { amount: 0 } }, '合同审批流程编号')).toEqual(['合同审批流程编号', undefined, '无'])
})

// The design and the site bring one different picture each, so 1 means the site's was held back
// and 2 that both came through.
test.each([[201, 1], ['201', 1], [undefined, 1], ['', 1], [301, 2]])('at site node %s there are %i pictures', (processNode, count) => {
  const [design] = contractSections({ design: { storePics: ['/a'] }, info: { processNode, store_pics: ['/b'] } })
  expect(design && design.parts!.flatMap((part) => (part && part.pictures) || [])).toHaveLength(count)
})
