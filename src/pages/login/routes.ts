/*
 * Ties the paths of guide, login, registration and password reset to their screens, each of which
 * is imported when its `screen` is called. Some screens serve several paths and are told apart by
 * props: PhoneStep and PhoneCodeStep get `registering` for a registration and nothing for a
 * forgotten password, while GuideScreen and LoginScreen get `visitor` under browseMode.
 */
import type { Route } from '@/platform/pages/route'

/**
 * Spellings such as 'registTowStep' belong to the path. `satisfies` checks the entries against
 * Route without widening their types.
 */
export default [
  { path: '/pages/index/guide', title: '引导页', bar: 'off', bounce: false, screen: () => import('./GuideScreen.vue') },
  { path: '/pages/login/login', title: '登录', bar: 'custom', screen: () => import('./LoginScreen.vue') },
  { path: '/pages/login/registerTel', title: '注册', screen: () => import('./RegisterForm.vue') },
  { path: '/pages/login/registOneStep', title: '注册', screen: () => import('./PhoneStep.vue'), props: { registering: true } },
  { path: '/pages/login/registTowStep', title: '注册', screen: () => import('./PhoneCodeStep.vue'), props: { registering: true } },
  { path: '/pages/login/registThreeStep', title: '注册', screen: () => import('./RegisterPasswordStep.vue') },
  { path: '/pages/login/registFourStep', title: '注册', screen: () => import('./RegisterNameStep.vue') },
  { path: '/pages/login/forgetPassword', title: '忘记密码', screen: () => import('./PhoneStep.vue') },
  { path: '/pages/login/forgetPasswordTwo', title: '忘记密码', screen: () => import('./PhoneCodeStep.vue') },
  { path: '/pages/login/setIP', title: '', bar: 'custom', screen: () => import('./ServerSetting.vue') },
  { path: '/pages/login/forgetPasswordThree', title: '重置密码', screen: () => import('./NewPasswordStep.vue') },
  { path: '/pages/browseMode/index/guide', title: '引导页', bar: 'off', bounce: false, screen: () => import('./GuideScreen.vue'), props: { visitor: true } },
  { path: '/pages/browseMode/login/login', title: '登录', bar: 'custom', screen: () => import('./LoginScreen.vue'), props: { visitor: true } },
] satisfies Route[]
