import { openCard } from '@/platform/overlays/dialogs'
import TreeSheet from './TreeSheet.vue'

export interface TreeNode {
  id: string | number
  name: string
  children?: TreeNode[]
}

/** Lets the user go down a tree to the end of a branch; gives the nodes from the top down, or nothing. */
export const chooseInTree = (title: string, nodes: TreeNode[], chosen?: (string | number)[]) =>
  openCard<TreeNode[]>(TreeSheet, { title, nodes, chosen }, { place: 'bottom' })
