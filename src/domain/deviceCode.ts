/** What is printed on a camera: its serial, the code that proves its possession, its model. */
export interface DeviceCode {
  serial: string
  code: string
  model: string
}

/** The lines of the QR code: maker, serial, code, model; pairs of blanks may stand for line ends. */
export function readDeviceCode(text: string): DeviceCode {
  const [, serial = '', code = '', model = ''] = text.replace(/ {2}/g, '\r\n').split(/[()\r\n]+/).filter(Boolean)
  return { serial, code, model }
}
