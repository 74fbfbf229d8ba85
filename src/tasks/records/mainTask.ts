// Below a certain level the main task goes on by itself.

import { PickManager } from '../../combat/picking/PickManager'
import { DataManager } from '../../config/DataManager'
import { Const } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { MyLog } from '../../core/MyLog'
import { getLeftBagNum } from '../../items/things/stock'
import { MapManager } from '../../world/map/MapManager'
import type { TaskRecord } from '../../world/player/SelfData'
import { getMainTask } from './records'
import { TASK_STATUS } from './taskConst'
import { doTaskAction } from './ways'

/** The first main task waits while a new player is being welcomed. */
export const auto = { isOn: true }

/** Goes on with the main task: to where it is done, or to whom it is handed in. */
export function beginAutoMainTask(task: TaskRecord | null = null): void {
  const { selfData } = GameAPI
  if (!selfData || selfData.level >= Const.AUTO_TASK_LV || GameUtils.isFireMap()) return
  const isInstance = MapManager.getInstance().isFuBen()
  if (getLeftBagNum() > 0 && PickManager.isNeedPickItem(isInstance || selfData.isAutoFighting)) {
    // the player's figure calls again when all is picked up
    selfData.targetCmd = { cmd: 'autodomaintask' }
    return
  }
  const next = task ?? getMainTask()
  if (!auto.isOn || !next) return
  const [word] = next.config.commitcmd1 ?? []
  if (isInstance && word !== undefined && word !== 'leavemap') {
    MyLog.log('在副本中，且cmd不是leavemap')
    return
  }
  const { status } = next
  if (status === TASK_STATUS.TASK_STATE_COMPLETE || status === TASK_STATUS.TASK_STATE_ACCEPTED)
    doTaskAction(next)
}

/** The player is on the way to the townsperson who takes the main task back. */
export function checkIsMainTaskNpc(): boolean {
  const { targetCmd, targetId } = GameAPI.selfData ?? {}
  const id = (targetCmd?.cmd === 'npc' && targetCmd.pars) || targetId
  const npc = id ? DataManager.getData('NpcCfg', String(id)) : undefined
  return npc !== undefined && getMainTask()?.config.relayNpcId === npc.id
}
