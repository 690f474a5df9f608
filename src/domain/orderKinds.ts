/** The five kinds of work order and every code that names them. */
export interface OrderKind {
  /**
   * Matches the property name under which the entry stands in `orderKinds`, so a lookup by key and
   * a search through the list give the same object.
   */
  key: 'bus' | 'deal' | 'epc' | 'repair' | 'xj'
  /** names the kind in every call, and its shortcut on the home screen */
  formtype: '0' | '1' | '2' | '3' | '4'
  /**
   * Not always the key with an underscore: `repair` has `repairs_`, so take it from here rather
   * than building it from `key`.
   */
  prefix: string
  name: string
  /** push `msgType`, home notice `dopeType` and watermark `orderType` */
  messageType: string
  /** staff who may do such orders hold it */
  right: string
  /** its number in a site's order chooser */
  chooser: number
  worker: string
  /** label of the worker's row among the handling details */
  workerLabel: string
  /**
   * Written out for each kind because the names follow no common pattern: `bus_busman` and
   * `epc_epcman`, but `deal_comeman`.
   */
  handlerField: string
  handlerNameField: string
  /** whose place it is, and where */
  nameField: string
  addressField: string
  /**
   * `bus_customerpic` departs from the prefix plus `pic` that the other four kinds use, so it
   * can't be derived either.
   */
  photosField: string
  /**
   * `deal_iscome` for a `deal`, `turn_up` for the other kinds.
   */
  arrivalField: string
  list: string
  detail: string
  dispatch: string
}

const area = '/pages/applicationCenter'

/**
 * The `Record` type makes the compiler demand an entry for every `key`, so a new kind can't be
 * added to the union and forgotten here.
 */
export const orderKinds: Record<OrderKind['key'], OrderKind> = {
  bus: {
    key: 'bus', formtype: '0', prefix: 'bus_', name: '业务单', messageType: '5', right: '5104', chooser: 1,
    worker: '业务人员', workerLabel: '业务人员', handlerField: 'bus_busman', handlerNameField: 'bus_busname',
    nameField: 'bus_customername', addressField: 'bus_customeraddr', photosField: 'bus_customerpic', arrivalField: 'turn_up',
    list: `${area}/busform/busform`, detail: `${area}/busform/busDetails`,
    dispatch: `${area}/formapplication/order`,
  },
  deal: {
    key: 'deal', formtype: '1', prefix: 'deal_', name: '处警单', messageType: '3', right: '5304', chooser: 4,
    worker: '处警人员', workerLabel: '出警人员', handlerField: 'deal_comeman', handlerNameField: 'deal_comemanname',
    nameField: 'user_name', addressField: 'user_address', photosField: 'deal_pic', arrivalField: 'deal_iscome',
    list: `${area}/dealform/dealform`, detail: `${area}/dealform/dealDetails`,
    dispatch: `${area}/formapplication/dealwarnning`,
  },
  epc: {
    key: 'epc', formtype: '2', prefix: 'epc_', name: '工程单', messageType: '4', right: '5204', chooser: 2,
    worker: '工程人员', workerLabel: '工程人员', handlerField: 'epc_epcman', handlerNameField: 'epc_epcmanname',
    nameField: 'user_name', addressField: 'user_address', photosField: 'epc_pic', arrivalField: 'turn_up',
    list: `${area}/epcform/epcform`, detail: `${area}/epcform/epcDetails`,
    dispatch: `${area}/formapplication/project`,
  },
  repair: {
    key: 'repair', formtype: '3', prefix: 'repairs_', name: '维修单', messageType: '7', right: '5404', chooser: 5,
    worker: '维修人员', workerLabel: '维修人员', handlerField: 'repairs_repairman', handlerNameField: 'repairs_repairmanname',
    nameField: 'user_name', addressField: 'user_address', photosField: 'repairs_pic', arrivalField: 'turn_up',
    list: `${area}/repairform/repairform`, detail: `${area}/repairform/repairDetails`,
    dispatch: `${area}/formapplication/fix`,
  },
  xj: {
    key: 'xj', formtype: '4', prefix: 'xj_', name: '巡检单', messageType: '6', right: '5504', chooser: 3,
    worker: '巡检人员', workerLabel: '巡检人员', handlerField: 'xj_xjman', handlerNameField: 'xj_xjmanname',
    nameField: 'user_name', addressField: 'user_address', photosField: 'xj_pic', arrivalField: 'turn_up',
    list: `${area}/xjform/xjform`, detail: `${area}/xjform/xjDetails`,
    dispatch: `${area}/formapplication/check`,
  },
}

/**
 * Keeps the order in which the entries are written, which is that of `formtype`, not that of
 * `chooser`.
 */
export const orderKindList = Object.values(orderKinds)
/**
 * Both sides are compared as text, so 3 and '3' find the same kind, and an unknown value gives
 * undefined. The caller must name the right code, since the numberings overlap: 3 is `repair` as
 * `formtype`, `deal` as `messageType` and `xj` as `chooser`.
 */
export const orderKindOf = (code: 'formtype' | 'messageType' | 'chooser', value: string | number) =>
  orderKindList.find((kind) => String(kind[code]) === String(value))
