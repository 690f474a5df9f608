import { expect, test } from 'vitest'
import { envelopeSignature, requestEnvelope } from './envelope'

const keys = { appKey: 'sampleakey', appSecret: '0123456789abcdef0123456789abcdef' }

// The digests were worked out apart from this code.
test.each([
  [
    { pageSize: 10, pageNo: 1, accId: '12', keyWord: '', formjson: { user_name: 'x', user_id: 'y' } },
    '771b1fc5a656c26566afca2e580c20dc7fe0f65765bacb891914c666e516d81d',
  ],
  [
    { gpsX: 0, gpsx: 2, list: [], flag: false, gps_x: 1, none: null, gpsAddress: '成都"路' },
    '787c9fa996ddaf823975bf15715be941363892b0b17fe5514f26505b46b61d39',
  ],
])('signs %o', (params, sign) => {
  const envelope = JSON.parse(requestEnvelope(params, 'm', '001', { accid: '7', accesstoken: 't' }, keys, 1710000000999))
  expect(envelope).toEqual({
    params,
    id: '001',
    method: 'm',
    system: { Appkey: 'sampleakey', accesstoken: 't', accid: '7', logintype: 1, macaddress: '', sign, time: 1710000000000, ver: '' },
  })
})

test('an empty call of nobody keeps the order of fields to the byte', () => {
  expect(requestEnvelope({}, 'm', '006', { accid: '', accesstoken: '' }, keys, 1710000000000)).toBe(
    '{"params":{},"id":"006","method":"m","system":{"Appkey":"sampleakey","accesstoken":"","accid":"","logintype":1,"macaddress":"",' +
      '"sign":"d6ac4d84fbd6298b137bef22f96b1b486764f1db2b709de23fd9b7ba849a5156","time":1710000000000,"ver":""}}',
  )
})

test('the header signature covers each UTF-16 unit', () => {
  expect(envelopeSignature('{"a":"中é"}', keys)).toBe('d1e7fcbb6ef9d5f4cdc266ddcca42aaa1991184234bda7c7d26ea11b0817ed6b')
})
