import { sampleAccounts } from './accounts'
import { refuse, timeText, type Methods } from '../methods'

/** Moments at which a patrol worker was seen outside the own work area. */
export const seed = () => ({
  regionRecords: sampleAccounts.filter(({ kind }) => kind === 2).map(({ id, person }, place) => ({
    id: String(place + 1),
    createTime: timeText(new Date(Date.now() - (place + 2) * 5_400_000)),
    accId: id,
    locusId: `70${id}`,
    workspaceName: '武林工作区',
    accName: person,
  })),
})

export const methods: Methods = {
  emap_api_getTransRegionalRecordById: {
    answer: ({ id }, { state }) => state.regionRecords.find((record) => record.id === String(id)) ?? refuse(404, '记录不存在'),
  },
}
