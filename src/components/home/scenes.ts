/*
 * Picks scenes out of the server's list by their type number and prepares the host devices and the
 * arming text shown for them. The pickers share one search and give undefined when no type
 * matches, which `hostDevices` turns into an empty list.
 */
import { armActs, type ArmState } from '@/domain/arming'
import type { Shortcut } from './shortcuts'

export interface HostDevice {
  dev_id: string
  dev_arm: number | string
  operation_date?: string
  user_id?: string
}

export interface Scene {
  sceneId: string
  sceneType: number | string
  sceneShowname: string
  sceneIcon?: string
  sceneContent?: { shortcutsList?: Shortcut[]; list?: unknown[]; banner?: { bannerurl: string }[] }
}

/**
 * With several matches the last in the list wins; `Number` lets a type sent as "6" match 6.
 */
const ofType = (scenes: Scene[], ...types: number[]) => scenes.findLast(({ sceneType }) => types.includes(Number(sceneType)))

export const shortcutScene = (scenes: Scene[]) => ofType(scenes, 0)
export const hostScene = (scenes: Scene[]) => ofType(scenes, 6, 7)
export const channelScene = (scenes: Scene[]) => ofType(scenes, 4, 5)

/** The target of a shortcut knows the video scene only when that came before the shortcuts. */
export const videoSceneBeforeShortcuts = (scenes: Scene[]) =>
  channelScene(scenes.slice(0, scenes.indexOf(shortcutScene(scenes)!)))?.sceneId ?? ''

/** An empty state counts as 0, disarmed. */
export const hostDevices = (scene?: Scene) =>
  ((scene?.sceneContent?.list ?? []) as HostDevice[]).map((device) => ({ ...device, dev_arm: device.dev_arm === '' ? 0 : device.dev_arm }))

/**
 * An unknown state leaves out the date even when one is given.
 */
export const armText = (state: ArmState, date?: string) => (state === 'unknown' ? '未知' : `${armActs[state]}时间：${date || '未知'}`)
