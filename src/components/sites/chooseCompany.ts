import { chooseOption } from '@/components/choosers/chooseOption'
import { callServer, type CallOptions } from '@/common/server/server'
import { account } from '@/common/server/session'

interface Company {
  code: string | number
  name: string
}

/** Those that may sign a contract; each has its warehouse. */
export const readCompanies = async (options?: CallOptions) =>
  (await callServer<Company[]>('queryWarehouseList_Api', { accId: account().accId }, options)) ?? []

/** Gives the chosen one in the words of the forms. */
export async function chooseCompany(chosen: string | number, companies: Company[]) {
  const company = await chooseOption('签约公司', companies.map(({ code, name }) => ({ code, desc: name })), chosen)
  return company && { companyCode: company.code, companyName: company.desc }
}
