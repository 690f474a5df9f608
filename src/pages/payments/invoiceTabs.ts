/** By the number that the server's lists filter by, which is no invoice state. */
export const invoiceTabs = [{ code: '', desc: '全部' }, { code: '1', desc: '未开票' }, { code: '2', desc: '已申请' }, { code: '3', desc: '已开票' }]
