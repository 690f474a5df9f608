/*
 * Supplies the choices of the order forms and answers the request for them, which needs a login as
 * no endpoint is named.
 */
import type { Methods } from './methods'

/**
 * The code is the position, counted from 0: 新装 is 0, 增装 is 1. Add new texts at the end, or stored
 * orders change their meaning.
 */
const list = (...texts: string[]) => texts.map((desc, code) => ({ code, desc }))

const taskSource = list('中心派单', '客户报修', '电话回访', '巡检发现', '整改', '其他')

/** Option lists of the order forms, by `formType`. Orders store the `code`. */
export const dictionaries = {
  0: {
    busInfoSource: list('上门拜访', '客户介绍', '电话咨询', '网络推广', '其他'),
    busManagementType: list('便利店', '餐饮', '服装', '珠宝', '办公', '仓储', '其他'),
    busVisitType: list('首次拜访', '跟进拜访', '签约洽谈', '售后回访'),
  },
  1: {
    dealAnalysis: list('真实警情', '误报', '设备故障', '用户误操作', '天气原因'),
    dealActual: list('无异常', '盗窃', '火情', '人员滞留', '门窗未关', '其他'),
    dealResult: list('经分析，不用派警', '现场正常，已复位', '已通知客户处理', '已移交公安机关', '已报设备维修'),
  },
  2: { epcType: list('新装', '增装', '移机', '拆机', '整改') },
  3: {
    taskSource,
    repairsFaultReason: list('主机故障', '探测器故障', '线路故障', '电源故障', '网络故障', '电池老化', '人为损坏', '其他'),
  },
  4: { taskSource, xjType: list('正常', '定期', '故障', '维修', '月度巡检', '季度巡检', '专项巡检') },
}

export const dictionaryMethods: Methods = {
  form_dictionary: {
    // '3' and 3 find the same lists; an unknown or absent form type gets an empty object.
    answer: ({ formType }) => dictionaries[Number(formType) as keyof typeof dictionaries] ?? {},
  },
}
