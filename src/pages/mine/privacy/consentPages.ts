/*
 * Holds the texts and switches of the page for each phone permission; `consentPage` joins them
 * with the key from `answerKeys`. The table is typed by `PermissionKind`, so a new kind doesn't
 * compile until it has a page here.
 */
import { answerKeys, type PermissionKind } from '@/domain/consentFeatures'

/**
 * The flag has to match the one in `consentFeatures` letter for letter. Its number is part of the
 * name and not a place in the list: storage goes from 2 to 4.
 */
type Switch = [flag: string, label: string, use: string]

interface ConsentPage {
  /** what the phone's permission serves */
  use: string
  /**
   * Filled in by `consentPage`; the table below can't carry one of its own.
   */
  answerKey: string
  switches: Switch[]
}

const pages: Record<PermissionKind, Omit<ConsentPage, 'answerKey'>> = {
  camera: {
    use: '访问摄像头以及提供拍摄照片、扫一扫等功能。',
    switches: [
      ['permissionCamera1', '个人中心', '允许后，你可以拍摄照片以设置汐棠云账号的头像'],
      ['permissionCamera2', '工单', '允许后，你可以在【工单】中拍摄照片以上传工单图片'],
      ['permissionCamera3', '运营中心', '允许后，你可以在【运营中心】中拍摄照片以上传防区图、图片'],
      ['permissionCamera4', '扫码添加', '允许后，你可以在【扫码添加】中扫码添加设备'],
      ['permissionCamera5', '水印相机', '允许后，你可以在【水印相机】中拍摄照片以上传工单图片'],
    ],
  },
  location: {
    use: '获取当前位置，提供与微信相关的功能和搜索/推荐结果。',
    switches: [
      ['locationPermission1', '工单', '允许后，你可以在【工单】中使用位置信息'],
      ['locationPermission2', '电子地图', '允许后，你可以在【电子地图】中使用位置信息'],
      ['locationPermission3', '运营中心', '允许后，你可以在【运营中心】中使用位置信息'],
      ['locationPermission4', '水印相机', '允许后，你可以在【水印相机】中使用位置信息'],
    ],
  },
  microphone: {
    use: '使用麦克风以录制有声视频或者使用视频对讲等功能。',
    switches: [['CallPermission1', '视频应用', '允许后，你可以录制有声视频和视频对讲']],
  },
  storage: {
    use: '访问设备上的照片和文件，以保存内容到系统。',
    switches: [
      ['storagePermission1', '个人中心', '允许后，你可以拍摄照片以设置汐棠云账号的头像'],
      ['storagePermission2', '工单', '允许后，你可以在【工单】中访问设备上的照片和文件和保存内容到系统'],
      ['storagePermission4', '运营中心', '允许后，你可以在【运营中心】中访问设备上的照片和文件和保存内容到系统'],
      ['storagePermission5', '视频应用', '允许后，你可以在【视频应用】中照片和视频保存内容到系统'],
    ],
  },
}

/** The consents that a user may give and take back, one page for each permission of the phone. */
export const consentPage = (kind: PermissionKind): ConsentPage => ({ ...pages[kind], answerKey: answerKeys[kind] })
