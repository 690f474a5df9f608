/*
 * Follows one message of each type through the table of notice kinds: its sound, where a tapped
 * push or a home screen row leads, what is kept, and whether the kept notice leads on. Expected
 * values stand side by side, so a change to one kind shows in a single row.
 */
import { expect, test } from 'vitest'
import { homeNoticeLanding, keptNoticeLanding, noticeOf, pushLanding, soundOf } from './noticeKinds'

const area = '/pages/applicationCenter'
const order = (detail: string) => [`${area}/${detail}`, { formId: '7' }]

// Types come as numbers and texts on purpose, as both must find the same kind. Type '99' has no
// entry and gets sound 3, no landing and the message's subject as title; 10 and 11 have entries
// but keep the subject too, having no `kept` of their own.
test.each([
  // type, sound, tapped push, row on the home screen, kept with the title, tapped in the notification centre
  ['2', 0, [`${area}/eventhistory/eventhistory`], `${area}/eventhistory/eventhistory`, '报警消息', `${area}/eventhistory/eventhistory`],
  [3, 1, order('dealform/dealDetails'), `${area}/dealform/dealform`, undefined, undefined],
  ['4', 1, order('epcform/epcDetails'), `${area}/epcform/epcform`, undefined, undefined],
  ['5', 1, order('busform/busDetails'), `${area}/busform/busform`, undefined, undefined],
  ['6', 1, order('xjform/xjDetails'), `${area}/xjform/xjform`, undefined, undefined],
  [7, 1, order('repairform/repairDetails'), `${area}/repairform/repairform`, undefined, undefined],
  ['8', 3, undefined, undefined, '布防提醒', undefined],
  ['9', 3, ['/pages/index/defence', { dev_id: '7' }], '/pages/index/defence', '未布防提醒', '/pages/index/defence'],
  ['10', 3, [`${area}/xjform/xjform`], `${area}/xjform/xjform`, '主题', undefined],
  ['11', 3, ['/pages/operateCenter/outletsOpened'], undefined, '主题', undefined],
  [12, 3, ['/pages/defenseCircle/RegionalRecordList', { name: '王小军', workplace: '西湖片区', accid: '1004' }], undefined, '跨区提醒', undefined],
  ['99', 3, undefined, undefined, '主题', undefined],
])('a message of type %s', (msgType, sound, pushed, row, title, reopened) => {
  const message = { msgType, formId: '7', uuid: 'u', subject: '主题', name: '王小军', workspaceName: '西湖片区', accId: '1004' }
  const landing = pushLanding(message)
  // The query is appended only if the landing has one, so a bare path compares as a list of one.
  expect(landing && [landing.path, ...(landing.query ? [landing.query] : [])]).toEqual(pushed)
  expect(homeNoticeLanding({ dopeType: String(msgType), devid: 'd' })?.path).toBe(row)
  const notice = noticeOf(message, '2024-5-1 9:0:0')
  expect(notice?.title).toBe(title)
  // Only types 2 and 9 reopen; type 12 is kept and has a push landing, yet leads nowhere from the
  // centre.
  expect(notice && keptNoticeLanding(notice)?.path).toBe(reopened)
  expect(soundOf(msgType)).toBe(`static/wav-file/alarm${sound}.mp3`)
})

test('an arming notice without a device opens nothing, for that would arm the whole account', () => {
  // A push names the device in `formId`, a home screen row in `devid`; a missing and an empty one
  // both count as none.
  expect(pushLanding({ msgType: 9 })).toBeUndefined()
  expect(homeNoticeLanding({ dopeType: '9', devid: '' })).toBeUndefined()
})
