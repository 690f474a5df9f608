/*
 * Builds the section of a record that shows number, name, address and work area of a site.
 */
import type { RecordSection } from '@/components/documents/recordSections'

export const siteSection = ({ storeNo, storeName, storeAddress, workspaceName }: Record<string, any>): RecordSection => ({
  title: '基本信息',
  rows: [['网点编号', storeNo], ['网点名称', storeName], ['网点地址', storeAddress], ['工作区', workspaceName]],
})
