/*
 * Stands in for the native side of a Capacitor phone app inside a Playwright browser. A script
 * placed in the page before the app loads announces the modules and passes their calls to
 * functions in the test's own process. HTTP goes out from there, so the page's own requests to the
 * server's API can be blocked to show that the app doesn't rely on them. Events travel the other
 * way, through listeners kept on window.
 */
import type { Page } from '@playwright/test'

type Part = { key: string; value: string; type: string; contentType?: string; fileName?: string }
interface NativeRequest { url: string; method: string; headers: Record<string, string>; data?: string | Part[]; dataType?: string }

async function sendNatively({ url, method, headers, data, dataType }: NativeRequest) {
  // A form's Content-Type must be left to fetch, which adds the boundary between the parts; the
  // app's own header would lack the right one. Other bodies keep the type they came with.
  const { 'Content-Type': type, ...rest } = headers
  const form = new FormData()
  for (const { key, value, type: kind, contentType, fileName } of dataType === 'formData' ? data as Part[] : []) {
    // Files arrive as base64, because only plain data crosses from the page, and are turned back
    // into bytes here.
    if (kind === 'string') form.append(key, value)
    else form.append(key, new Blob([Buffer.from(value, 'base64')], { type: contentType }), fileName)
  }
  const reply = dataType === 'formData'
    ? await fetch(url, { method, headers: rest, body: form })
    : await fetch(url, { method, headers: { ...rest, 'Content-Type': type! }, body: data as string })
  return { status: reply.status, data: await reply.text(), headers: {}, url }
}

async function loadNatively({ url }: NativeRequest) {
  const reply = await fetch(url)
  return { status: reply.status, data: Buffer.from(await reply.arrayBuffer()).toString('base64'), headers: { 'Content-Type': reply.headers.get('Content-Type') } }
}

/** What a phone's module answers when it can't; it reaches the app with its code. */
export const refusal = (code: string, message = '') => ({ refused: { code, message } })

/**
 * Makes the browser an installed phone app whose own modules answer as told; its web view reaches
 * no server that doesn't invite it. Call it before the app starts.
 */
export async function beNativePhone(page: Page, modules: Record<string, Record<string, (options: never) => unknown>> = {}) {
  // Given modules replace the standard one of the same name as a whole: a CapacitorHttp with only
  // request would leave no get.
  const all: Record<string, Record<string, (options: never) => unknown>> = { CapacitorHttp: { request: sendNatively, get: loadNatively }, ...modules }
  await page.exposeFunction('callNative', (module: string, method: string, options: never) => all[module][method](options))
  // Runs before the page's own scripts on every load. Functions can't be handed into it, so it
  // gets only the names of modules and methods.
  await page.addInitScript((headers) => {
    Object.assign(window, {
      CapacitorCustomPlatform: { name: 'android', plugins: {} },
      Capacitor: {
        PluginHeaders: headers,
        async nativePromise(...call: unknown[]) {
          const answer = await (window as never as { callNative(...call: unknown[]): Promise<{ refused?: object } | undefined> }).callNative(...call)
          // A refusal comes over as plain data and becomes an error only here, so that its code is
          // still on it when the app catches it.
          if (answer?.refused) throw Object.assign(new Error(), answer.refused)
          return answer
        },
        // Keeps one listener per module and event under a name such as PushModule.tapped, where
        // tapNotice finds it; a second listener for the same event replaces the first.
        nativeCallback(module: string, _: string, options: { eventName: string }, listener: unknown) {
          Object.assign(window, { [`${module}.${options.eventName}`]: listener })
          return Promise.resolve('1')
        },
      },
    })
  }, Object.entries(all).map(([name, methods]) => ({
    name,
    methods: [...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })), { name: 'addListener' }, { name: 'removeListener' }],
  })))
  await page.route(/\/internetmgr\/api\/(service|file\/uploadFile)/, (route) => route.abort())
}

/** As the phone's own push module tells it. */
export const tapNotice = (page: Page, message: Record<string, unknown>) =>
  page.evaluate((record) => (window as never as Record<string, (event: unknown) => void>)['PushModule.tapped'](record), message)
