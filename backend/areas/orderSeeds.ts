/*
 * Builds the orders a new state starts with, in stages from waiting to finished or voided, dated
 * back from the present moment. Accounts and hosts come from their own seeds. Orders are made with
 * dispatch(), accept(), signIn() and save() from orderLife, and a few record fields are then
 * overwritten for stages those calls are not used for. The calls share one partial state, books,
 * which collects the orders and the numbering. Three batches follow one another: orders begun in
 * the older forms, the main run with an inspection round inside it, and the finished work behind
 * site openings.
 */
import { seed as seedAccounts } from './accounts'
import type { State } from '../areas'
import { dateText } from './days'
import { dictionaries } from './dictionary'
import { namedHostCount, seed as seedHosts } from './hostsSeed'
import { awaitsOpening } from './sitesSeed'
import { day, minute, timeText, type Params } from '../methods'
import { accept, dispatch, nextNumber, orderKinds, save, signIn, type Order } from './orderLife'

/** `Storage` kept for later, `Accepted` waiting for acceptance, `CentreAccepted`, `Returned`. */
interface OrderCheck {
  form_showid: string
  form_type: string
  check_info: Params
  checkStatus: string
}

/**
 * The turn wraps round, so turn 12 in a list of ten takes item 2. An empty list gives undefined in
 * spite of the type.
 */
const pick = <Item>(items: readonly Item[], turn: number) => items[turn % items.length]
/**
 * Entries named in without are dropped before the turn is applied, so the turn counts positions in
 * the shortened list and an excluded code cannot come up.
 */
const codeOf = (list: { code: number; desc: string }[], turn: number, ...without: string[]) =>
  pick(list.filter(({ desc }) => !without.includes(desc)), turn).code

// Each kind's specialist shares its orders with the patrol and the manager.
const workers = [['1011', '1003', '1004'], ['1010', '1004', '1003'], ['1007', '1004', '1003'], ['1008', '1004', '1003'], ['1009', '1004', '1003']]

/**
 * The lists from here on differ in length, so the same turn combines their entries differently as
 * it grows.
 */
const customers = ['望江茶馆', '海棠文具', '舒心足道', '元宝宠物医院', '木槿民宿', '橙子自习室', '三味烘焙坊', '南山画廊', '小满瑜伽馆', '鼎盛五金批发']
const faults = ['布防后二号防区反复报警', '主机离线，屏幕无显示', '摄像头画面黑屏', '键盘按键失灵，无法撤防', '卷帘门门磁脱落', '停电后主机没有自动恢复，备用电池可能已经老化，客户晚上要关店，希望当天处理完']
const alarms = ['一号防区 门磁报警', '三号防区 红外报警', '紧急按钮报警', '主机防拆报警', '交流电断电超过30分钟']
const remarks = ['', '到店前先联系负责人', '客户下午两点后才在店里', '', '注意带上梯子']

export function seed(): { orders: Order[]; orderNumbers: { given: Map<string, number>; lastId: number }; orderChecks: Map<string, OrderCheck> } {
  const { accounts } = seedAccounts()
  const { hosts, sites, workAreas, memberships } = seedHosts()
  const named = hosts.slice(0, namedHostCount)
  // Nothing below pushes to orders directly: seed() relies on dispatch() to put them into this
  // object, which is why the same books must go to every call.
  const books: Pick<State, 'accounts' | 'hosts' | 'workAreas' | 'orders' | 'orderNumbers'> =
    { accounts, hosts, workAreas, orders: [], orderNumbers: { given: new Map(), lastId: 70000 } }
  // Read once, so that the ages of all orders count back from the same instant.
  const now = Date.now()
  const account = (id: string) => accounts.find(({ accId }) => accId === id)!

  /** A host in an area where the worker is on duty, if there is one. */
  function hostFor(worker: string, turn: number) {
    // Areas on duty come first, and the worker's other areas count only if there are none. The
    // worker needs at least one named host in those areas, otherwise pick() returns undefined and
    // content() fails on host.userId.
    const own = memberships.filter(({ accId }) => accId === worker)
    const onDuty = own.filter(({ accWorkspaceType }) => accWorkspaceType === 1)
    const areas = (onDuty.length ? onDuty : own).map(({ workspaceId }) => workspaceId)
    return pick(named.filter(({ workspaceId }) => areas.includes(workspaceId)), turn)
  }

  function content(formtype: string, turn: number, worker: string, at: Date): Params {
    const host = hostFor(worker, turn)
    const user_id = host.userId
    // A business visit carries no user_id, since the customer is not a host yet. The host lends
    // only its position and street, and the house number is replaced: turn 3 gives 23号.
    if (formtype === '0') {
      return {
        bus_customername: pick(customers, turn), bus_customertel: `139${String(57120416 + turn * 7351)}`,
        bus_customeraddr: host.userAddress.replace(/\d+号.*/, `${20 + turn}号`), bus_contactsname: pick(['王经理', '李女士', '周老板', '孙店长'], turn),
        bus_customer_gpsx: Number(host.userGpsx), bus_customer_gpsy: Number(host.userGpsy),
        user_string1: codeOf(dictionaries[0].busInfoSource, turn), user_string3: codeOf(dictionaries[0].busManagementType, turn),
        sendRemark: pick(remarks, turn),
      }
    }
    // The alarm is set three minutes before dispatch, so that it precedes its order.
    if (formtype === '1') return { user_id, deal_alarmtime: timeText(new Date(at.getTime() - 3 * minute)), deal_alarmdemo: pick(alarms, turn), deal_note: pick(remarks, turn), deal_iscome: 0 }
    // A cost appears on every third turn: turn 3 gives 230, turns 1 and 2 leave it blank.
    if (formtype === '2') return { user_id, epc_type: codeOf(dictionaries[2].epcType, turn), cost: turn % 3 ? '' : String(200 + turn * 10), remark: pick(remarks, turn) }
    if (formtype === '3') {
      const task_source = codeOf(dictionaries[3].taskSource, turn, '中心派单', '整改')
      // Only task source 3 gets an expected time, between 2 and 41 hours after dispatch: turn 5
      // gives 7 hours, and so does turn 45. Turns 5, 11 and so on leave out the reporter's phone,
      // and every fourth turn has two pictures joined by a comma.
      return {
        user_id, task_source, repairs_badnote: pick(faults, turn), repairs_reportman: host.userContactsname,
        repairs_reportmantel: turn % 6 === 5 ? '' : host.userContactsphone, repairs_reporttime: timeText(new Date(at.getTime() - 20 * minute)),
        expectTime: task_source === 3 ? timeText(new Date(at.getTime() + (2 + turn % 40) * 60 * minute)) : '',
        repairsRepairsImg: turn % 4 ? '' : `/kms/sample/报修照片${turn + 1}.svg,/kms/sample/设备铭牌${turn + 1}.svg`, user_string1: pick(remarks, turn),
      }
    }
    return { user_id, task_source: codeOf(dictionaries[4].taskSource, turn, '中心派单', '整改'), xj_type: codeOf(dictionaries[4].xjType, turn, '正常', '定期', '故障', '维修'), xj_note: pick(remarks, turn) }
  }

  /** What the worker fills in on site. */
  function handling(formtype: string, turn: number, at: Date): Params {
    // The second picture and its time are filled together on odd turns and blank together on even
    // ones.
    const photos = { url1: `/kms/sample/现场照片${turn + 1}.svg`, picTime1: timeText(at), url2: turn % 2 ? `/kms/sample/处理后${turn + 1}.svg` : '', picTime2: turn % 2 ? timeText(at) : '' }
    // Inside this function the name means a date text and hides the imported length of a day,
    // which seed() uses further down.
    const day = dateText(at)
    const { dealAnalysis, dealActual, dealResult } = dictionaries[1]
    // The entries stand in the order of the form types, since formtype is used as the index: '3'
    // takes the fourth one, for repairs.
    return { ...photos, ...[
      { bus_customerpos: '店内', bus_visitingdatetime: day, bus_visitingtype: codeOf(dictionaries[0].busVisitType, turn), bus_intcustomer: turn % 2 },
      { deal_cometime: timeText(at), deal_operalarm: codeOf(dealAnalysis, turn), deal_dealactual: codeOf(dealActual, turn), deal_dealmemo: codeOf(dealResult, turn), deal_note1: pick(['', '已与客户电话确认'], turn) },
      { epc_date: day, epc_finishtime: timeText(at), epc_taskmemo: '按设计图安装并调试', epc_note: '设备运行正常', epc_userpos: '收银台旁' },
      { repairs_finishtime: day, repairs_badnote: pick(faults, turn), repairs_badmemo: codeOf(dictionaries[3].repairsFaultReason, turn), repairs_dealmemo: turn % 9 === 8 ? 2 : 0, repairs_note: pick(['', '更换配件后恢复正常'], turn) },
      { xj_dealmemo: '各防区测试正常，主机时间已校准' },
    ][Number(formtype)] }
  }

  // Takes an order as far as its stage asks. The age is in milliseconds before now, and ids may
  // name several workers separated by commas.
  function add(formtype: string, turn: number, ids: string, age: number, stage: 'waiting' | 'handling' | 'finished' | 'voided') {
    const kind = orderKinds[Number(formtype)]
    const at = new Date(now - age)
    // Steps fall at a share of the order's age, but of no more than 300 minutes. An order six
    // minutes old is accepted after 0.6 minutes, one of ten days after 30. With shares below 1 no
    // step lands in the future.
    const after = (share: number) => new Date(at.getTime() + Math.min(age * share, share * 300 * minute))
    // With several workers the first one accepts and does the work.
    const [first] = ids.split(',') as [string]
    const author = account(turn % 4 === 3 ? '1003' : '1005')
    const showid = nextNumber(books, kind, at)
    const order = dispatch(books, kind, {
      ...content(formtype, turn, first, at), [kind.handler]: ids, [`${kind.prefix}showid`]: showid, servicesp_id: '301',
    }, author, at)
    // This marks the waiting orders of turn 4: one of each kind from the main run and one from the
    // inspection round.
    if (stage === 'waiting' && turn === 4) order.record[`${kind.prefix}isusing`] = 3
    if (stage === 'voided') order.record[`${kind.prefix}formStat`] = 3
    // Waiting and voided orders stop here, so neither has an acceptance, a sign-in or a saved
    // form.
    if (stage === 'waiting' || stage === 'voided') return
    const worker = account(first)
    accept(order, worker, after(0.1))
    const { record } = order
    // Business visits have no sign-in. Other kinds have one when finished, while orders still in
    // hand have it on odd turns only, so both cases occur.
    if (formtype !== '0' && (stage === 'finished' || turn % 2)) {
      signIn(order, worker, { turnUp: 1, turnUpState: turn % 7 === 6 ? 1 : 0, gpsX: record.user_gpsx, gpsY: record.user_gpsy, gpsAddress: record.user_address }, after(0.4))
    }
    // The closing true ends the order. Of the orders in hand, every third turn gets a saved form
    // without being ended, and the rest stay empty.
    if (stage === 'finished') save(order, worker, handling(formtype, turn, after(0.8)), after(0.9), true)
    else if (turn % 3 === 0) save(order, worker, handling(formtype, turn, after(0.6)), after(0.6))
  }

  // Begun in the older forms and left to the dispatcher: one of each kind to be given out, then a business visit to be forwarded.
  for (const [turn, formtype] of ['0', '1', '2', '3', '4', '0'].entries()) {
    const kind = orderKinds[Number(formtype)]
    // These are 50 to 45 days old, before the oldest order of the main run at about 41 days.
    const at = new Date(now - (50 - turn) * day)
    // The order goes to the dispatcher first, because dispatch() is given a handler in the record.
    // The lines below then rewrite that record.
    const { record } = dispatch(books, kind, { ...content(formtype, turn, '1005', at), [kind.handler]: '1005', servicesp_id: '301' }, account('1005'), at)
    const step = turn < 5 ? 1 : 2
    Object.assign(record, { [`${kind.prefix}currentstep`]: step, [`${kind.prefix}isusing`]: 1 })
    // At step 1 the handler and the traces of the dispatch are cleared, as nobody has been given
    // the order yet. At step 2 a handler is named and the traces stay.
    if (step === 1) Object.assign(record, { [kind.handler]: '', [kind.handlerName]: '', [`${kind.prefix}steprecord`]: [], opFlowList: [] })
    else Object.assign(record, { [kind.handler]: '1011', [kind.handlerName]: account('1011').ainfoRealname })
  }

  // Oldest first, so that numbers and ids grow with time: from six weeks ago to a few minutes ago.
  for (let place = 274; place >= 0; place--) {
    // Five places make one turn, one for each kind: place 274 is turn 54, kind 4. The 275 places
    // give 55 turns.
    const turn = Math.floor(place / 5)
    const kind = place % 5
    // Repairs and inspections of turns 2, 10, 18 and so on go to two workers at once.
    const several = kind > 2 && turn % 8 === 2
    const ids = several ? '1004,1003' : pick(workers[kind], turn)
    // Places 0 to 34 wait, 35 to 74 are in hand, and older ones are finished except turns 26, 39
    // and 52, which are voided. Turn 13 is still in hand because that test comes first.
    const stage = turn < 7 ? 'waiting' : turn < 15 ? 'handling' : turn % 13 === 0 ? 'voided' : 'finished'
    // The power spreads orders thinner with age: place 0 is 6 minutes old, place 10 a little over
    // 6 hours, place 274 about 41 days.
    add(String(kind), turn, ids, (6 + 11 * place ** 1.53) * minute, stage)
    // The quarter's inspection round, given out at once to one worker.
    if (place === 75) for (let stop = 0; stop < 27; stop++) add('4', stop, '1004', (2 * 24 * 60 - stop) * minute, 'waiting')
  }
  // The finished work from which sites are opened.
  sites.filter(awaitsOpening).forEach(({ storeNo, storeName }, turn) => {
    // A site without a host of the same store number is skipped, though it still uses up its turn.
    const host = hosts.find((known) => known.storeNo === storeNo)
    if (!host) return
    // The ages are 70 hours, 87, 104 and so on, which leaves room for the acceptance after one
    // hour and the end after five.
    const at = new Date(now - (70 + turn * 17) * 60 * minute)
    const kind = orderKinds[2]
    const order = dispatch(books, kind, { epc_showid: nextNumber(books, kind, at), user_id: host.userId, epc_type: codeOf(dictionaries[2].epcType, 0), [kind.handler]: '1007', businessType: 'storefront', servicesp_id: '301' }, account('1005'), at)
    accept(order, account('1007'), new Date(at.getTime() + 60 * minute))
    // The url1 given here must follow the spread, or the general picture from handling() would
    // replace the one named after the store.
    save(order, account('1007'), { ...handling('2', turn, at), url1: `/kms/sample/竣工照片-${storeName}.svg` }, new Date(at.getTime() + 300 * minute), true)
  })
  // The numbering is returned with the orders, so that the running state continues from the seeded
  // numbers and ids.
  return { orders: books.orders, orderNumbers: books.orderNumbers, orderChecks: new Map() }
}
