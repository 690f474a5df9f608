import type { State } from './areas'
import { html, type Content } from './http'

/** Server-hosted web pages by path, also reached below /web. */
export type Pages = Record<string, (query: URLSearchParams, state: State) => Content>

export const webPage = (title: string, body: string) => html(`<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<title>${title}</title>
<style>
body{margin:0 auto;max-width:680px;padding:20px 18px 48px;color:#2b3038;font:16px/1.75 system-ui,"PingFang SC","Noto Sans CJK SC",sans-serif}
h1{font-size:22px;margin:8px 0 4px}h2{font-size:17px;margin:28px 0 4px}p{margin:8px 0}.note{color:#69707a;font-size:14px}
</style>
<body>${body}</body></html>`)
