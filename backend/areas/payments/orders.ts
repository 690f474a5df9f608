import type { State } from '../../areas'
import { numberOn } from '../days'
import type { Site } from '../sitesSeed'

/** What a customer owes for a service period of a contract. Sums are kept in cents. */
export interface ContractOrder {
  orderNo: string
  contractNo: string
  storeNo: string
  customerNo: string
  amount: number
  chargeStartTime: string
  /** '' when paid once for all */
  chargeEndTime: string
  /** '' while it waits to be paid */
  paymentNo: string
}

interface Owed extends Pick<ContractOrder, 'contractNo' | 'storeNo' | 'customerNo' | 'chargeStartTime' | 'chargeEndTime'> {
  /** yuan */
  amount: number | string
}

type Books = Pick<State, 'contractOrders'>

export const cents = (yuan: unknown) => Math.round(Number(yuan) * 100)

/** A contract that has passed begins to cost money. */
export function oweContract({ contractOrders }: Books, { amount, ...owed }: Owed, at: Date) {
  const order: ContractOrder = {
    orderNo: numberOn('DD', at, Number(contractOrders.at(-1)?.orderNo.slice(-4) ?? 0) + 1),
    ...owed, amount: cents(amount), paymentNo: '',
  }
  contractOrders.push(order)
  return order
}

export const unpaidOrders = ({ contractOrders }: Books) => contractOrders.filter(({ paymentNo }) => !paymentNo)

export const findCustomer = (state: Pick<State, 'customers'>, customerNo: unknown) =>
  state.customers.find((customer) => customer.customerNo === String(customerNo))

/** The company of a chain goes by the name of its shops. */
export const ownerOf = ({ customers }: Pick<State, 'customers'>, { storeName, storeContacts }: Pick<Site, 'storeName' | 'storeContacts'>) =>
  customers.find(({ taxName, taxKind }) => taxKind === '1' && taxName.startsWith(storeName.slice(0, 2))) ?? customers.find(({ contacts }) => contacts === storeContacts)

/** A contract's customer, or whoever signs for the site. */
export const customerOfSite = (state: Pick<State, 'customers' | 'contractOrders'>, site: Pick<Site, 'storeNo' | 'storeName' | 'storeContacts'>) =>
  findCustomer(state, state.contractOrders.findLast(({ storeNo }) => storeNo === site.storeNo)?.customerNo)
    ?? ownerOf(state, site)
