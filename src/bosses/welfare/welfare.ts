// Functions that the page of the welfare bosses and the panel on their maps share.
import type { Message } from '../../../protocol/codec'
import { SelfControl } from '../../combat/auto/SelfControl'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { rows } from '../../core/rowQueries'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { MOVE_TYPE } from '../../world/figures/CritterConst'
import type { FuLiBossRow } from './tables'

/** The life that a boss has left, as a text in percent. */
export function lifeOf(curHp: number, { monsterIds }: FuLiBossRow): string {
  const { maxHp = 1 } = DataManager.getData('MonsterCfg', monsterIds) ?? {}
  return `${Math.min(100, Math.max(0, Math.ceil((curHp / maxHp) * 100)))}%`
}
/** The name of the player who owns the kill, as a text. */
export const ownerOf = (name: string): string => (name ? GameUtils.getRealName(name) : '无')

/** A number from `ConstCfg`: a daily limit, or the charms for helping once. */
export const limitOf = (name: string): number => Number(DataManager.getData('ConstCfg', name)?.value ?? 0)

/** Whether the player's visits or helps of today are among the changed attributes. */
export const haveCountsChanged = (changes: object): boolean =>
  ATT.net_fuliBossEnterCount in changes || ATT.net_fuliBossAssistCount in changes

/** The bosses that are open by now. Those that the player has pinned come first, in the order of the pins. */
export function openBosses(pins: readonly string[]): FuLiBossRow[] {
  const day = ServerTimeUtils.getOpenServerDay()
  const open = rows('FuLiBossCfg').filter(({ openDay }) => openDay <= day)
  const orderOf = ({ mapId }: FuLiBossRow) => {
    const pin = pins.indexOf(mapId)
    return pin < 0 ? pins.length : pin
  }
  return open.sort((a, b) => orderOf(a) - orderOf(b) || a.id - b.id)
}

/** The command for arriving at a boss: fight automatically. */
export const FIGHT = { cmd: 'autofight' }
/** Walks to the boss of the current map, and fights it. */
export function goToBoss(): void {
  const map = GameAPI.curMapId
  const [at] = DataManager.getData('MapCfg', map)?.hangupPoints ?? []
  if (at) SelfControl.startAutoMoveToMap(map, at[0], at[1], MOVE_TYPE.move_to_pos, FIGHT)
}

/** The message about the last prizes, for the window that shows them. */
export const won: { last: Message<'WelfareWon'> | undefined } = { last: undefined }
