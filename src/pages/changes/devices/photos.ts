/*
 * Describes a flow of one step that sends pictures for an addition already on record. The change
 * number is read from the list row in `modelData` and then serves the draft, the reading of the
 * record and the sending; `isBack` only decides whether the flow is looked up by that number.
 */
import { readChange, type DeviceChange } from '@/components/documents/changeSections'
import type { StepFlow } from '@/components/steps/flow'
import { documentDraft } from '@/common/kept/drafts'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { DocumentItem } from '@/domain/documents'
import AdditionFacts from './AdditionFacts.vue'
import { changeFlow, changesPast } from './change'

/** The zone pictures of an addition that was approved; `isBack` "2": those sent before came back. */
export function photos({ modelData, isBack }: Record<string, string | undefined>): StepFlow<DeviceChange> {
  // `modelData` must be there and hold the row as JSON, the way `changeTarget` writes it; the
  // parsing throws otherwise.
  const { processNo: changeNo } = JSON.parse(modelData!) as DocumentItem
  return {
    kind: 'addition',
    pages: ['/pages/operateCenter/devChange/addChangeOne'],
    steps: [{
      name: '图片',
      // What carries a `changeNo` is a record and starts without pictures; a draft has none and
      // keeps those it holds.
      read: (entered) => ({ picUrl: entered?.changeNo ? [] : entered?.picUrl ?? [] }),
      checks: [['picUrl', ({ picUrl }) => picUrl.length > 0, '请先上传图片']],
      body: AdditionFacts,
      groups: [{ fields: [{ key: 'picUrl', label: '上传图片', control: 'pictures', required: true }], note: '请拍照上传防区图，最多上传9张。' }],
    }],
    given: {},
    draft: documentDraft(`photos/${changeNo}`),
    returned: { read: (options) => readChange(changeNo, options), flow: () => changeFlow(isBack === '2' ? changeNo : undefined) },
    // Agrees at once, so sending follows without a question.
    confirm: async () => true,
    send: ({ picUrl }) => callServer('retrofittingDataFill', { changeNo, picUrl, accId: account().accId }, { busy: '提交中' }),
    arrival: changesPast(/_(info|info_refuse|cancel)$/),
    end: () => ({ follows: 'leave' }),
  }
}
