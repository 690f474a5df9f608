import { chooseInTree, type TreeNode } from '@/components/choosers/chooseInTree'

interface Area {
  text: string
  value: string
  children?: Area[]
}
const nodesOf = (areas: Area[]): TreeNode[] => areas.map(({ text, value, children }) => ({ id: value, name: text, children: children && nodesOf(children) }))

export interface Region {
  codes: (string | number)[]
  /** province, city and district */
  names: string[]
}

/** The list of regions is large and loads when it is first needed. */
export async function chooseRegion(chosen?: Region): Promise<Region | undefined> {
  const { useCascaderAreaData } = await import('@vant/area-data')
  const path = await chooseInTree('选择省、市、区', nodesOf(useCascaderAreaData()), chosen?.codes)
  return path && { codes: path.map(({ id }) => id), names: path.map(({ name }) => name) }
}
