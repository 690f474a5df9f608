/*
 * Gives the server-hosted pages a common shape and look. A page is a function from the query and
 * the state to a `Content`; it builds its markup, passes typed text through `escaped` on the way,
 * and hands the result to `webPage`.
 */
import type { State } from './areas'
import { html, type Content } from './http'

/** Server-hosted web pages by path, also reached below /web. */
export type Pages = Record<string, (query: URLSearchParams, state: State) => Content>

/** Text that somebody typed, for a page. */
export const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/**
 * Title and body go into the page as they are, since the body is meant to hold markup. Whatever a
 * person typed must therefore pass through `escaped` first, which turns < into &#60; and so keeps
 * it text. The styles are part of each page, so it needs no second request; a class that a page
 * uses has to be defined here.
 */
export const webPage = (title: string, body: string) => html(`<!doctype html>
<html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width,initial-scale=1">
<title>${title}</title>
<style>
*{box-sizing:border-box}
body{margin:0 auto;max-width:680px;min-height:100vh;padding:16px 16px 48px;background:#f4f6f9;color:#1b2430;font:16px/1.6 system-ui,"PingFang SC","Noto Sans CJK SC",sans-serif;overflow-wrap:anywhere}
h1{font-size:22px;line-height:1.35;margin:0 0 4px}h2{font-size:17px;margin:24px 0 4px}p{margin:8px 0}.note{color:#5f6a77;font-size:14px}
.card{margin:12px 0;padding:16px;border-radius:16px;background:#fff;box-shadow:0 2px 10px rgb(31 56 88 / 7%)}
.card>:first-child{margin-top:0}.card>:last-child{margin-bottom:0}.middle{text-align:center}
.button{display:flex;align-items:center;justify-content:center;width:100%;min-height:48px;margin:12px 0;padding:8px 16px;border:1px solid #126ad0;border-radius:99px;background:#126ad0;color:#fff;font:inherit;font-weight:600;text-decoration:none}
.button.plain{border-color:#a9cdf5;background:#fff;color:#126ad0}.button:active{opacity:.8}
textarea{display:block;width:100%;padding:12px;border:1px solid #c3ccd6;border-radius:12px;font:inherit;resize:vertical}
.sum{margin:4px 0 0;font-size:36px;font-weight:700;line-height:1.3}.bad{color:#c92a30}.good{color:#0c7a48}
.rows{margin:0;padding:0 16px;list-style:none}.rows li{display:flex;align-items:center;gap:12px;min-height:68px;padding:10px 0}.rows li+li{border-top:1px solid #e9edf2}
.rows span{flex:1;min-width:0}.rows small{display:block;color:#5f6a77;font-size:14px}.rows b{font-weight:600}.rows em{flex:none;color:#126ad0;font-size:14px;font-style:normal}
</style>
<body>${body}</body></html>`)
