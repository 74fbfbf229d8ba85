// The player's setting that full spirit is turned into the next level of cultivation (修炼) automatically.
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { canStep, levelOf, stageOfPlayer } from '../growth/growing'
import { cultivation } from './tracks'

const SETTING = 'autoxiulian'
/** Whether the player has turned the setting on. */
export const isAutomatic = (): boolean => UserConfigManager.getConfigVal(SETTING, 0) === 1
export function setAutomatic(isOn: boolean): void {
  UserConfigManager.setConfig(SETTING, Number(isOn))
  UserConfigManager.save()
}

/** The level for which a request was sent. More spirit may arrive before its answer. */
let requestedLevel = 0
/** Allows another request for the same level. */
export const forgetRequest = (): void => void (requestedLevel = 0)

/**
 * Whether the red dot is lit. If the setting is on, this sends the request for the next level itself, once for each
 * level, and returns false. Breakthroughs, which cost items in place of spirit, are always left to the player.
 */
export function gatherOrRemind(): boolean {
  const isReady = canStep(cultivation)
  if (!isReady || !isAutomatic() || !stageOfPlayer(cultivation).cost?.points) return isReady
  const level = levelOf(cultivation)
  if (requestedLevel !== level) NetAPI.sendMsg(cultivation.ask)
  requestedLevel = level
  return false
}
