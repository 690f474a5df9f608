import type { Methods, Queries } from '../methods'

const list = (...entries: [code: number, desc: string][]) => entries.map(([code, desc]) => ({ code, desc }))

const taskSource = list([1, '中心派单'], [3, '客户报修'], [4, '电话回访'], [2, '巡检发现'], [7, '整改'], [9, '其他'])

/**
 * Option lists of the order forms, by `formType`. Orders store the `code`. The older forms on one page have
 * lists of their own and store the place in them, so what they know has that place as its code here; the order
 * of the entries is the office's. In `repairsFaultReason` 0 stands for "none chosen".
 */
export const dictionaries = {
  0: {
    busInfoSource: list(
      [0, '业务人员宣传'], [7, '网络推广'], [1, '亲戚朋友介绍'], [2, '公司老客户'], [3, '公司老客户介绍'], [4, '小区广告'], [5, '店铺品牌宣传'], [6, '维系推广'], [8, '车体宣传'], [9, '其他'],
    ),
    busManagementType: list(
      [9, '零售业'], [8, '连锁商铺'], [6, '大型商场'], [10, '公司'], [7, '仓库'], [5, '厂矿'], [4, '家庭'], [3, '教育'], [0, '医疗卫生'], [2, '政府机关'], [1, '企事业单位'], [11, '其他'],
    ),
    busVisitType: list([0, '初次拜访'], [1, '持续跟踪'], [2, '实质谈判'], [3, '签约'], [4, '售后回访']),
  },
  1: {
    dealAnalysis: list([6, '实报'], [1, '按钮误报'], [5, '人为原因'], [4, '非人为原因'], [2, '电压不稳引起'], [3, '重复信号'], [0, '测试'], [7, '其他']),
    dealActual: list(
      [18, '实报'], [1, '人为原因-布撤防引起'], [2, '人为原因-客户测试'], [3, '人为原因-员工测试'], [4, '人为原因-客户活动引起'], [5, '人为原因-动物昆虫引起'],
      [6, '人为原因-客户接触线路或设备引起'], [7, '人为原因-客户以外人员引起'], [8, '人为原因-空调或窗户未关'], [9, '人为原因-加钞引起'], [10, '人为原因-吸烟引起'],
      [11, '人为原因-放炮或噪音引起'], [12, '通讯失败'], [13, '设备原因-树木遮挡'], [14, '设备原因-设备问题'], [15, '市电原因-来电引起'], [16, '市电原因-停电引起'],
      [17, '市电原因-电压不稳'], [19, '天气引起'], [20, '门坏引起'], [21, '不明原因'], [0, '其他'],
    ),
    dealResult: list([0, '经分析，不用派警'], [5, '已处警'], [1, '已联系'], [2, '查看视频无异常'], [3, '客户接客户来电无异常'], [4, '已通知合作单位出警']),
  },
  2: { epcType: list([0, '安装设备'], [3, '增装设备'], [2, '转移设备'], [1, '拆除设备'], [7, '整改']) },
  3: {
    taskSource,
    repairsFaultReason: list([2, '主机故障'], [1, '探测器故障'], [5, '线路故障'], [3, '电源故障'], [4, '网络故障'], [8, '电池老化'], [6, '人为损坏'], [9, '其他']),
  },
  4: {
    taskSource,
    xjType: list([0, '正常'], [1, '定期'], [2, '故障'], [3, '维修'], [6, '月度巡检'], [5, '季度巡检'], [8, '专项巡检']),
  },
}

const photosOf = (name: string, role: string[], ...categories: string[]) => categories.map((category) => ({ category, name, role }))

/** Which photos the acceptance of a site's devices wants, by the beginning of the device category. */
const acceptancePhotos = [
  ...photosOf('主机', ['主机安装位置', '主机接线'], '报警主机', '网络报警主机', '无线报警主机'),
  ...photosOf('探测器', ['探测器近景', '探测范围'], '红外'),
  ...photosOf('门磁', ['门磁近景', '所在门窗'], '门磁'),
  ...photosOf('摄像机', ['摄像机近景', '监控画面'], '摄像机', '云摄像机'),
]

export const methods: Methods = {
  form_dictionary: {
    answer: ({ formType }) => dictionaries[Number(formType) as keyof typeof dictionaries] ?? {},
  },
}

export const queries: Queries = {
  Invisible_Dictionary_List: ({ type }) => ({ value: type === 'formCheckList' ? acceptancePhotos : [] }),
}
