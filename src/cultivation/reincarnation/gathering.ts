// Spirit is gathered by itself, if the player wishes so.
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { canStep, levelOf, standing } from '../growth/growing'
import { cultivation } from './tracks'

const SETTING = 'autoxiulian'
export const isAutomatic = (): boolean => UserConfigManager.getConfigVal(SETTING, 0) === 1
export function setAutomatic(isOn: boolean): void {
  UserConfigManager.setConfig(SETTING, Number(isOn))
  UserConfigManager.save()
}

/** The level from which the next one was asked for. More spirit may come before the answer. */
let asked = 0
export const forgetAsking = (): void => void (asked = 0)

/** Whether the player has something to do. What goes by itself is asked for here, once for each step. */
export function gathers(): boolean {
  const isReady = canStep(cultivation)
  if (!isReady || !isAutomatic() || !standing(cultivation).way?.points) return isReady
  const level = levelOf(cultivation)
  if (asked !== level) NetAPI.sendMsg(cultivation.ask)
  asked = level
  return false
}
