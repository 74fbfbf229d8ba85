// What the page of the welfare bosses and the panel on their maps have in common.
import type { Message } from '../../../protocol/codec'
import { SelfControl } from '../../combat/auto/SelfControl'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { GameUtils } from '../../core/GameUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { MOVE_TYPE } from '../../world/figures/CritterConst'
import type { FuLiBossRow } from './tables'

/** What a boss has left of its life, as labels show it. */
export function lifeOf(curHp: number, { monsterIds }: FuLiBossRow): string {
  const { maxHp = 1 } = DataManager.getData('MonsterCfg', monsterIds) ?? {}
  return `${Math.min(100, Math.max(0, Math.ceil((curHp / maxHp) * 100)))}%`
}
export const ownerOf = (name: string): string => (name ? GameUtils.getRealName(name) : '无')

/** A limit of the day. */
export const limitOf = (name: string): number => Number(DataManager.getData('ConstCfg', name)?.value ?? 0)

/** Those that are open by now: first what the player has put first, in that order. */
export function openBosses(pins: readonly string[]): FuLiBossRow[] {
  const day = ServerTimeUtils.getOpenServerDay()
  const open = (DataManager.getDatas('FuLiBossCfg') ?? []).filter(({ openDay }) => openDay <= day)
  const place = ({ mapId }: FuLiBossRow) => {
    const pin = pins.indexOf(mapId)
    return pin < 0 ? pins.length : pin
  }
  return open.sort((a, b) => place(a) - place(b) || a.id - b.id)
}

export const FIGHT = { cmd: 'autofight' }
/** To the boss of the map on which the player is, and at it. */
export function goToBoss(): void {
  const map = GameAPI.curMapId
  const [at] = DataManager.getData('MapCfg', map)?.hangupPoints ?? []
  if (at) SelfControl.startAutoMoveToMap(map, at[0], at[1], MOVE_TYPE.move_to_pos, FIGHT)
}

/** What the player has just had from a boss, for the window that shows it. */
export const won: { last: Message<'WelfareWon'> | undefined } = { last: undefined }
