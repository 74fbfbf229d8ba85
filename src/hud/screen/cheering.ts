// Cheering in the fight against the world boss, which makes the players stronger for charms (灵符).
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { POP_CHECK_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { PopManager } from '../../ui/questions/PopManager'

const BOSS_MAP = 'm80701'
/** The attack that one payment adds. */
const BONUS = '10%'

/** Whether the player is on the map of the world boss. */
export const mayCheer = (): boolean => GameAPI.curMapId === BOSS_MAP

/** Asks the player, then lets him pay for more strength. */
export function cheer(): void {
  const ask = () => NetAPI.sendMsg(ProtoId.C_170)
  const price = `\n每次需要灵符：${DataManager.getGlobalInt('guwuCost')}`
  PopManager.openPop(format(Lang.worldboss_guwu, BONUS) + price, ask, {
    check: POP_CHECK_CONST.WORLDBOSS_GUWU,
  })
}
