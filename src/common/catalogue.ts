/*
 * Gives the app's short keys for server calls the method names that the server is addressed by.
 * The catalogues are grouped by the part of the app that uses them, and are spread into one table
 * from which `methodOf` reads. Keys and methods are not derived from one another:
 * `getEventDispatchStatus_Api` stands for `form_api_findFormIdByEventIdApp`, and
 * `setChanelName_Api` is spelt otherwise than its method. Some keys differ in a single capital and
 * still name different methods, such as `getWorkspaceByAccId_Api` and `getWorkSpaceByAccId_Api`,
 * so copy a key exactly. In the spread a later catalogue would silently win over an earlier one.
 */
import { operApi } from './catalogueOperations'

/** Home, scenes, devices, arming, shortcuts, rights and work areas. */
export const configApiURL_index = {
  nologinBaner_Api: 'sceneconfig_api_getnotloggedinfo',
  loginBaner_Api: 'file_api_downloadBanner',
  loginDev_Api: 'sceneconfig_api_getsceneconfig',
  devList_Api: 'sceneconfig_api_getallsceneequip',
  videoList_Api: 'sceneconfig_api_getallscenechannel',
  getDeviceByUserid_Api: 'user_api_deviceExperience',
  pushId_Api: 'account_app_pushId',
  getArmStatus_Api: 'user_api_getArmStatus',
  setArmStatus_Api: 'user_api_setArmStatus',
  setUpdateArmStatus_Api: 'user_api_setUpdateArmStatus',
  getDeviceByaccid_Api: 'user_api_getDeviceByaccid',
  getShareDeviceByaccid_Api: 'user_api_getShareDeviceByaccid',
  searchUserBysearchType_Api: 'user_api_fuzzySearchUserBysearchType',
  getZoneAdvert_Api: 'mainframe_api_getZoneAdvert',
  getDevToMultiControl_Api: 'user_api_getDevToMultiControl',
  getshortcutslistconfig_Api: 'sceneconfig_api_getshortcutslistconfig',
  saveshortcutsconfig_Api: 'sceneconfig_api_saveshortcutsconfig',
  findright_Api: 'configurationmgr_api_findright',
  findequipscenegroupbyid_Api: 'configurationmgr_api_findequipscenegroupbyid',
  setOnjobStatus_Api: 'account_app_setOnjobStatus',
  getAccount_Api: 'account_api_getAccountByAccountName',
  backControlNumtosms_Api: 'userapp_api_backControlNumtosms',
  selectPhoneByDevId_Api: 'user_api_selectPhoneByDevId',
  updatebackControlNumBysms_Api: 'userapp_api_updatebackControlNumBysms',
  getAllDeviceArmStatusApi_Api: 'user_app_getAllDeviceArmStatusApi',
  setChanelName_Api: 'user_api_setChannelName',
  setFirstDisplay_Api: 'user_api_setFirstDisplay',
  homePageFormNotice_Api: 'form_api_homePageFormNotice',
  getTransRegionalRecordById_Api: 'emap_api_getTransRegionalRecordById',
  updateGpsByAccid_Api: 'account_api_updateGpsByAccid',
  queryHomePageConfig_Api: 'basic_app_queryHomePageConfig',
  getWorkspaceByAccId_Api: 'accountapp_api_getWorkspaceByAccId',
  updWorkspaceTypeByAccId_Api: 'accountapp_api_updWorkspaceTypeByAccId',
  getUserWithChannelList_Api: 'sceneconfig_api_getUserWithChannelList',
} as const

/** Application centre, work orders, hosts, events, sites and picture upload. */
export const configApiURL_appCenter = {
  appCenterListLogin_Api: 'applicationmanagement_api_getConfig',
  saveConfig_Api: 'applicationmanagement_api_saveConfig',
  findFormShowId_Api: 'form_api_findFormShowId',
  getFlowInfo_Api: 'flow_api_getFlowInfo',
  searchUserBysearchType_Api: 'user_api_fuzzySearchUserBysearchType',
  updataFlie_Api: 'file_api_updataFlie',
  searchAccountByName_Api: 'account_api_fuzzysearchAccountByName',
  getAccountbyUserplatid_Api: 'account_api_getAccountbyUserplatid',
  sendForm_Api: 'form_api_SendForm',
  getFormListByCondition_Api: 'form_api_getFormListByCondition',
  getOneForm_Api: 'form_api_getOneForm',
  recieveForm_Api: 'form_api_RecieveForm',
  formTransfer_Api: 'form_api_formTransfer',
  getArmStatus_Api: 'user_api_getArmStatus',
  submitForm_Api: 'form_api_submitForm',
  findgroupbyid_Api: 'configurationmgr_api_findgroupbyid',
  fuzzySearchUserBySortByDistance_Api: 'user_api_fuzzySearchUserBySortByDistance',
  uploadZonePic_Api: 'user_api_uploadZonePic',
  storefrontOpenUpdateZonePicUrl: 'storefront_open_updateZonePicUrl',
  getRelateEvent_Api: 'event_api_getRelateEvent',
  getUserbyUserid_Api: 'user_api_getUserbyUserid',
  FormListHistory_Api: 'form_api_getSendFormListByCondition',
  formRemind_Api: 'form_api_formRemind',
  getAccountInfo_Api: 'account_api_getAccountInfo',
  getHistoryEvent_Api: 'event_api_getHistoryEvent',
  getDeviceByUserId_Api: 'user_api_getDeviceByUserId',
  getDeviceByaccid_Api: 'user_api_getDeviceByaccid',
  getYS7Token_Api: 'YS7_api_getYS7Token',
  addDevice_Api: 'user_api_addDevice',
  deleteDevice_Api: 'user_api_deleteDevice',
  getEventDispatchStatus_Api: 'form_api_findFormIdByEventIdApp',
  getDeviceByStrUserId_Api: 'user_api_getDeviceByStrUserId',
  getUserbyaccid_Api: 'user_api_getUserbyaccid',
  getUserlistbyaccid_Api: 'user_api_getUserlistbyaccid',
  modifyDeviceName_Api: 'user_api_modifyDeviceName',
  getBXFormapp_Api: 'BXFormapp_api_main',
  selectUserByUserId_Api: 'userapp_api_selectUserByUserId',
  queryMyStoreList_Api: 'storefront_query_app_queryMyStoreList',
  queryStoreDetail_Api: 'storefront_query_app_queryStoreDetail',
  storefrontInfoContractList_Api: 'storefront_info_contract_list',
  queryMainDeviceDetail_Api: 'storefront_query_app_queryMainDeviceDetail',
  formDictionaryApi: 'form_dictionary',
  signInFormApi: 'form_api_signInForm',
  storefrontDeviceList: 'storefront_device_list',
  formCheckCreate: 'form_check_create',
} as const

/** Login, registration, password reset and the video-cloud token. */
export const configApiURL_login = {
  getYS7Token_Api: 'YS7_api_getYS7Token',
  forgetPassword_Api: 'account_api_forgetPassword',
  login_Api: 'account_api_login',
  registAccount_Api: 'account_api_registAccount',
  getAccountByAccountPhone_Api: 'account_api_getAccountByAccountPhone',
  verifyCode_Api: 'account_api_verifyCode',
  visitorapp_Api: 'visitorapp_api_ipeffective',
} as const

/** Service providers, the account and its settings, version check, logout. */
export const configApiURL_Mine = {
  applyServerspStatus_Api: 'servicesp_api_applyServerspStatus',
  searchServerspBySericespId_Api: 'servicesp_api_searchServerspByServicespId',
  searchServerspEvaluation_Api: 'servicesp_api_searchServerspEvaluation',
  addServicesp_Api: 'servicesp_api_addServicesp',
  reSubmit_Api: 'service_api_reSubmit',
  cancelServersp_Api: 'servicesp_api_cancelServersp',
  modifyAccount_Api: 'account_api_modifyAccount',
  getAccountByAccountPhone_Api: 'account_api_getAccountByAccountPhone',
  checkVeifyCode_Api: 'account_api_checkVeifyCode',
  modifyPhoneNum_Api: 'account_api_modifyPhoneNum',
  modifyPassword_Api: 'account_api_modifyPassword',
  logout_Api: 'account_api_logout',
  getGeneralSettings_Api: 'account_api_getGeneralSettings',
  setGeneralSettings_Api: 'account_api_setGeneralSettings',
  queryMsgParam_Api: 'account_app_queryMsgParam',
  setMsgParam_Api: 'account_app_setMsgParam',
  querySoundMethod_Api: 'account_app_querySoundMethod',
  setSoundMethod_Api: 'account_app_setSoundMethod',
  checkVersion_Api: 'file_api_checkVersion',
  getUserAlarmDevices_Api: 'userapp_api_getUserAlarmDevices',
  modifyDeviceRemindTime_Api: 'userapp_api_modifyDeviceRemindTime',
  getMainDeviceByAccId_Api: 'user_api_getMainDeviceByAccId',
  changeMainDevice_Api: 'user_api_changeMainDevice',
  getUserbyaccid_Api: 'user_api_getUserbyaccid',
  BXFormapp_Api: 'BXFormapp_api_tomain',
  terminateServersp_Api: 'servicesp_api_terminateServersp',
  submitServerspEvaluation_Api: 'servicesp_api_submitServerspEvaluation',
  commonQuestion_app_page: 'commonQuestion_app_page',
} as const

/** The joint-defence map: people, hosts and cross-region records. */
export const configApiURL_location = {
  getRoleByAccId_Api: 'emap_api_getRoleByAccId',
  getWorkSpaceByAccId_Api: 'emap_api_getWorkSpaceByAccId',
  getPatrolmanOrUser_Api: 'emap_api_getPatrolmanOrUser',
  getTransRegionalRecordByAccId_Api: 'emap_api_getTransRegionalRecordByAccId',
  updateLocusIdByAccId_Api: 'accountapp_api_updateLocusIdByAccId',
  insertTransRegionalRecord_Api: 'emap_api_insertTransRegionalRecord',
  queryNearestUserAndAccountByGps_Api: 'emap_app_queryNearestUserAndAccountByGps',
  queryUserAndAccountByKeyword_Api: 'emap_app_queryUserAndAccountByKeyword',
} as const

/** Methods that go by their own name. */
export const direct = {
  defenseCircle_api_tomain: 'defenseCircle_api_tomain',
  serversp_api_searchServerspByCondition: 'serversp_api_searchServerspByCondition',
  server_api_findServers: 'server_api_findServers',
} as const

// A key that stands in several catalogues names the same method in each.
const methods = {
  ...configApiURL_index,
  ...configApiURL_appCenter,
  ...configApiURL_login,
  ...configApiURL_Mine,
  ...configApiURL_location,
  ...operApi,
  ...direct,
} as const

/**
 * Taken from the merged table, so a new entry in one of its catalogues is a valid key at once,
 * while a new catalogue counts only after it is spread into `methods`. A misspelt or removed key
 * fails the type check where it is used. Because the table is `as const`, its values stay literal
 * types too.
 */
export type ServerKey = keyof typeof methods

/**
 * Looks the key up in the merged table: `login_Api` gives `account_api_login`, and a key from
 * `direct`, such as `server_api_findServers`, gives itself. The caller need not know which
 * catalogue holds the key. There is no check at run time: a string forced into `ServerKey` that
 * the table doesn't have would come back as undefined, in spite of the declared return type.
 */
export function methodOf(key: ServerKey): string {
  return methods[key]
}
