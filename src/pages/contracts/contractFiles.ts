export interface ContractFile {
  /** the stored address */
  path: string
  type: 'pdf' | 'img'
}

/** Told from the address alone, as the server names them. */
export const contractFiles = (addresses?: string[]): ContractFile[] =>
  (addresses ?? []).map((path) => ({ path, type: /.pdf/.test(path) ? 'pdf' : 'img' }))
