import { ActiveConfigManager } from '../../activities/state/ActiveConfigManager'
import { ActiveManager } from '../../activities/state/ActiveManager'
import type { SubActiveRow } from '../../activities/tables'
import { ACTIVE_STATUS } from '../../config/enums'

/** The activity that sells two skills in packs (超级神技), and the system of its button. */
export const ACTIVITY = 'kf_cjsj'
export const SYSTEM = 'so_cjsj'

export const packRows = (): SubActiveRow[] => ActiveConfigManager.getOpenSvrSubActive(ACTIVITY)
export const isBought = ({ pid, id }: SubActiveRow): boolean =>
  ActiveManager.instance.getSubActiveStatus(pid, id) === ACTIVE_STATUS.Active_HasGet

/** Requests the state of the packs from the server. */
export function requestPacks(then?: () => void): void {
  ActiveManager.instance.sendMsg(ACTIVITY, (_, reply, result) => {
    if (result === 0 && reply) ActiveManager.instance.saveRewardStates(ACTIVITY, reply)
    then?.()
  })
}
