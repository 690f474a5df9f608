/*
 * Collects the settings from two optional files and the process environment once, when the module
 * loads.
 */
import { existsSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

/**
 * Looks beside the backend folder, wherever the process was started.
 */
const read = (name: string) => {
  const file = new URL(`../${name}`, import.meta.url)
  return existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {}
}
/**
 * Later sources win: process, then .env.local, then .env.
 */
const values: Record<string, string | undefined> = { ...read('.env'), ...read('.env.local'), ...process.env }

/** The same settings that the app is built with. */
export const settings = {
  appKey: values.VITE_APP_KEY ?? '',
  appSecret: values.VITE_APP_SECRET ?? '',
  loginSecret: values.VITE_LOGIN_SECRET ?? '',
}
