import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'

/** What it takes to void a design, and with it the contract that has come of it. */
export const designVoid = (contractNo: string) => ({
  send: (remark: string) => callServer('cancelDesign', { accId: account().accId, contractNo, remark }, { busy: '加载中' }),
  async isOver() {
    const found = await callServer<{ design?: { approvalStatus?: string } }>('newQueryDesignInfo', { contractNo, storeNo: '' }, { busy: '加载中', needsData: true })
    return found.design?.approvalStatus === 'cancel'
  },
  done: '作废成功',
})
