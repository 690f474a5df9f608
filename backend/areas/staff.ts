/*
 * Lists and searches the staff and switches an account on or off duty in its work areas. Duty is
 * stored twice: per work area in `accWorkspaceType`, and for the account as a whole in `accOnjob`,
 * which is derived from the first and by which the lists sort and filter. Customers are left out
 * of both staff lists.
 */
import { hasRight, isCustomer, type Account } from './accounts'
import type { State } from '../areas'
import { holds, pageOf, refuse, wholeReply, type Methods } from '../methods'

/** The work areas of an account. */
export const membershipsOf = (state: State, accId: unknown) =>
  state.memberships.filter((member) => member.accId === String(accId))

const staffRow = ({ accId, accName, accPhone, accOnjob, ainfoRealname, fileUrl, gps_x, gps_y }: Account) =>
  ({ accId, accName, accPhone, accOnjob, ainfoRealname, fileUrl, ainfoGpsx: gps_x, ainfoGpsy: gps_y })

export const methods: Methods = {
  /** Recommended for an order: whoever is on duty first. */
  account_api_getAccountbyUserplatid: {
    answer({ start, limit }, { state }) {
      // `toSorted` leaves the stored accounts in their order, and being stable it keeps that order
      // within each group.
      const staff = state.accounts.filter((account) => !isCustomer(account)).toSorted((one, other) => Number(other.accOnjob) - Number(one.accOnjob))
      // `start` is a page number counted from 0, whereas `pageOf` is handed one counted from 1.
      return { list: pageOf(staff, Number(start ?? 0) + 1, limit).map(staffRow) }
    },
  },

  account_api_fuzzysearchAccountByName: {
    answer({ serachinput, rightvalue, onjobstatus, start, limit }, { state }) {
      const found = state.accounts.filter((account) => !isCustomer(account)
        && (!rightvalue || hasRight(account, String(rightvalue)))
        && (onjobstatus === undefined || onjobstatus === '' || String(onjobstatus) === String(account.accOnjob))
        && holds(serachinput, account.ainfoRealname, account.accName, account.accPhone))
      return {
        list: pageOf(found, Number(start ?? 0) + 1, limit).map(staffRow),
        total: found.length,
      }
    },
  },

  accountapp_api_getWorkspaceByAccId: {
    answer({ accId }, { state }) {
      const workspaceAccounts = membershipsOf(state, accId)
      // The areas in which the account is on duty, not the length of the list.
      return { workspaceAccounts, count: workspaceAccounts.filter(({ accWorkspaceType }) => accWorkspaceType === 1).length }
    },
  },

  accountapp_api_updWorkspaceTypeByAccId: {
    answer({ spaceaccId, accWorkspaceType }, { state, account }) {
      const own = membershipsOf(state, account.accId)
      // Searched among the caller's own memberships, so the id of somebody else's is refused like
      // an unknown one.
      const membership = own.find((member) => member.spaceaccId === String(spaceaccId)) ?? refuse(404, '您不在该工作区')
      membership.accWorkspaceType = Number(accWorkspaceType) === 1 ? 1 : 0
      // Has to follow the line above, because `own` holds the stored objects and so already sees
      // the change. Whoever leaves one of two active areas stays on duty; leaving the last one
      // gives 0.
      account.accOnjob = own.some((member) => member.accWorkspaceType === 1) ? 1 : 0
      return wholeReply({ msg: membership.accWorkspaceType ? '已上岗' : '已离岗' })
    },
  },
}
