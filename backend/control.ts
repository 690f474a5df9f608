/*
 * Lets somebody steer a running back-end through plain HTTP calls under /control. Requests from
 * foreign web pages are turned away first, then the readings are answered, and only a POST gets as
 * far as the JSON body and the switches. The work itself is done by the `Backend` that is passed
 * in; here paths and bodies are turned into calls on it.
 */
import type { IncomingMessage } from 'node:http'
import { json, readBody, type Content } from './http'
import type { Backend } from './server'

const controlHelp = (url: string) => `curl ${url}/control/calls
curl ${url}/control/statistics
curl ${url}/control/reset -d '{}'
curl ${url}/control/force -d '{"method":"any","code":1002}'
curl ${url}/control/force -d '{"method":"account_api_login","delay":3000,"times":2}'
curl ${url}/control/force -d '{"method":"any","status":500}'
curl ${url}/control/force -d '{"method":"any","drop":true}'
curl ${url}/control/alarm -d '{"host":"20001","type":"红外报警","memo":"店堂红外探测器报警"}'
curl ${url}/control/push -d '{"to":"customer","message":{"msgType":"2","username":"锦绣便利店","alarmdescribe":"门磁报警"}}'
curl ${url}/control/push -d '{"to":"all","tapped":true,"message":{"msgType":"8","username":"锦绣便利店","alarmdescribe":"布防提醒"}}'
curl ${url}/control/documents
curl ${url}/control/office -d '{"number":"KT…","word":"refuse","comment":"门头照不清晰"}'   # pass, refuse, cancel, or the code of a step
curl ${url}/control/payment -d '{"number":"FK…","word":"paid"}'   # paid, failed, open; finance, invoiced, returned
`

/** The test switches of a running back-end, for hands and scripts. */
export async function control(path: string, request: IncomingMessage, backend: Backend): Promise<Content> {
  // A web page that happens to be open in the same browser has no business here.
  if (request.headers.origin && request.headers.origin !== `http://${request.headers.host}`) return json({}, 403)

  if (path === '/control/calls') return json(backend.calls)
  if (path === '/control/statistics') return json(backend.statistics)
  if (path === '/control/documents') return json(backend.state.documents)
  // Any other path without POST, /control among them, shows the help.
  if (request.method !== 'POST') return { type: 'text/plain; charset=utf-8', body: controlHelp(backend.url) }

  // An empty body counts as {}, so a bare reset works. {"method":"any","code":1002} splits into
  // `method` 'any' and `what` { code: 1002 }.
  const { method = 'any', to = 'all', tapped, ...what } = JSON.parse((await readBody(request)).toString() || '{}')
  if (path === '/control/reset') backend.reset()
  else if (path === '/control/force') backend.force(method, what)
  else if (path === '/control/office') backend.office(what.number, what.word, what.comment)
  else if (path === '/control/payment') backend.payment(what.number, what.word)
  else if (path === '/control/alarm') backend.alarm(String(what.host), { ...what, tapped })
  else if (path === '/control/push') {
    const accounts = to === 'all' ? backend.state.accounts.map(({ accId }) => accId) : [String(to)]
    // Adds up what each account's push reports, so the answer is 0 when none of them is signed in
    // with a push id.
    return json({ phones: accounts.reduce((sum, account) => sum + backend.push(account, what.message ?? {}, { tapped }), 0) })
  } else return json({ message: 'unknown switch' }, 404)
  return json({ done: true })
}
