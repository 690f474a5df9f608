/** Devices of one host that come as a list: the names under which they arrive and are handed back. */
export const listedDevices = {
  siren: { name: '警号', given: 'jhData', model: 'alarmSignalModel', answer: 'alarmSignalData', list: 'alarmSignal' },
  lamp: { name: '警灯', given: 'jdData', model: 'alarmLampModel', answer: 'alarmLampData', list: 'alarmLamp' },
  keypad: { name: '键盘', given: 'jpData', model: 'keyboardModel', answer: 'keyboardData', list: 'keyboard' },
} as const

/** Devices that are entered one by one; `at` is their place in the host's list, `pool` the models still free. */
export const singleDevices = {
  recorder: {
    name: 'NVR/DVR', placeholder: '请选择NVR/DVR型号', given: 'nvrData', pool: 'nvrDevmodelList', at: 'indexNVR',
    model: 'NVRModel', position: 'NVRinstallationPosition', answer: 'nvrData', record: 'NVR', answerAt: 'indexNVR', answerPool: 'nvrModelList',
  },
  camera: {
    name: 'IPC', placeholder: '请选择IPC型号', given: 'ipcData', pool: 'ipcModelList', at: 'indexIPC',
    model: 'IPCMode', position: 'IPCinstallationPosition', answer: 'IPCData', record: 'IPC', answerAt: 'indexIPC', answerPool: 'ipcModelList',
  },
  cloud: {
    name: '萤石设备', placeholder: '请选择设备型号', given: 'YSdevData', pool: 'YSDeeviceModelList', at: 'indexYSdev',
    model: 'YSModel', position: 'installationPosition', answer: 'YSDevData', record: 'YSDevice', answerAt: 'indexYSDev', answerPool: 'yingshiModelList',
  },
} as const

/** The free models once one of them is taken. */
export function without(pool: string[], model: string) {
  const place = pool.indexOf(model)
  return place < 0 ? pool : pool.toSpliced(place, 1)
}
