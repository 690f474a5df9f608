import type { ServerKey } from '@/common/server/catalogue'
import { listOf } from '@/common/server/listOf'
import { callServer, type CallOptions } from '@/common/server/server'
import type { FilterValues } from '@/components/lists/filters'
import type { LoadPage } from '@/components/lists/usePagedRows'

/** What a list of documents asks for beside the page. */
export interface ListQuestion {
  keyword: string
  /** the code of the chosen tab */
  tab: string
  filter: FilterValues
}

/** Loads a list that the server pages and counts; `params` are asked beside the page, in their order. */
export const documentPages = <Row>(method: ServerKey, params: (question: ListQuestion) => object): LoadPage<Row, ListQuestion> =>
  async (page, pageSize, question) => {
    const found = await callServer<{ list?: Row[]; count?: number | string } | undefined>(method, { page, pageSize, ...params(question) })
    return { rows: listOf(found?.list), total: Number(found?.count ?? 0) }
  }

/** The newest rows of such a list, for whoever looks for a document in it. */
export const firstRows = async <Row>(method: ServerKey, params: object, options?: CallOptions) =>
  listOf<Row>((await callServer<{ list?: Row[] } | undefined>(method, { page: 1, pageSize: 50, ...params }, options))?.list)
