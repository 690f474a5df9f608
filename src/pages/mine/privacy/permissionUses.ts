import { readUseLog, type UseKind } from '@/common/kept/permissionLog'

const kinds: [UseKind, string][] = [['camera', '相机权限'], ['storage', '存储权限'], ['location', '位置信息权限'], ['microphone', '麦克风权限']]

/** How often each permission was asked for; `primissionType` counts the kinds from 1. */
export const countsOfUse = () => {
  const log = readUseLog()
  return kinds.map(([kind, label], place) => ({ label, count: log[`${kind}PrimissionRecord`]?.count ?? 0, primissionType: place + 1 }))
}

/** Newest first. */
export function usesOf(primissionType?: string) {
  const [kind, label = '权限'] = kinds[Number(primissionType) - 1] ?? []
  return { title: `${label}访问记录`, uses: [...((kind && readUseLog()[`${kind}PrimissionRecord`]?.record) || [])].reverse() }
}
