// The player's progress in the sky tower (通天塔).
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import type { EveryDayAwardRow, TongTianTaRow } from './tables'

/** The state of a daily reward that can be claimed. */
export const DUE = 1
/** The state of a daily reward or a chest that was claimed. */
export const TAKEN = 2

/** The player's progress, as the server last sent it. */
export const towerState = () => GameAPI.me.tongtiantaInfo
/** The highest layer that is cleared. */
export const clearedLayers = (): number => towerState()?.layers ?? 0
export const layerRow = (layer: number): TongTianTaRow | undefined =>
  DataManager.getData('TongTianTaCfg', layer)
/** The player's attack on gods and demons. */
export const ownAttack = (): number => GameAPI.numberOf(ATT.vereDiAttackValue)
/** The land of gods and demons that the player has to reach before a layer; `undefined` if he may enter it. */
export function landMissingFor(layer: number): number | undefined {
  const land = layerRow(layer)?.vereDiLand ?? 0
  return GameAPI.verediLv < land ? land : undefined
}

/** The highest layer. */
export const getTTTMaxLevelCfg = (): number =>
  Math.max(0, ...(DataManager.getDatas('TongTianTaCfg') ?? []).map(({ index }) => index))

/** How many layers the picture of the tower shows. */
export const LAYERS_SHOWN = 5
/** The lowest layer in the picture. The player's next layer is in the middle, except near the foot and the top. */
export function lowestShown(layer: number, top: number): number {
  const lowest = Math.min(layer - Math.floor(LAYERS_SHOWN / 2), top - LAYERS_SHOWN + 1)
  return Math.max(1, lowest)
}

/** Whether the player was fighting automatically when he left a layer: then he goes on with that on the next one. */
export const climb = { fightsOn: false }

// ---- the daily reward ----

const layersOf = ({ index }: EveryDayAwardRow): [low: number, high: number] => {
  const [low = 0, high = low] = String(index).split('-').map(Number)
  return [low, high]
}
interface DayReward {
  row: EveryDayAwardRow
  /** The text for rewards of other layers: "not reached yet" or "already higher"; `undefined` for the player's own. */
  hindrance: '暂未到达' | '已达更高' | undefined
}

/**
 * The daily rewards, that for the player's layers first. Above the last range he still gets its reward, but the order
 * doesn't change. With a `status` of 0 he has none yet.
 */
export function dayRewards(rows: readonly EveryDayAwardRow[], layers = 0, status = 0): DayReward[] {
  const last = rows.at(-1)
  const top = last ? layersOf(last)[1] : 0
  const contains = (row: EveryDayAwardRow, layer: number) => {
    const [low, high] = layersOf(row)
    return low <= layer && layer <= high
  }
  // a player without a cleared layer counts as on the first one
  const reached = Math.min(layers || 1, top)
  const own = rows.find(row => contains(row, layers))
  const order = own ? [own, ...rows.filter(row => row !== own)] : rows
  return order.map(row => {
    const [, high] = layersOf(row)
    if (status !== 0 && contains(row, reached)) return { row, hindrance: undefined }
    return { row, hindrance: high < reached ? '已达更高' : '暂未到达' }
  })
}

// ---- red dots ----

/** Whether a chest can be opened. */
export const checkTTTBossRewardRed = (): boolean =>
  (towerState()?.rewards ?? []).some(({ id, status }) => {
    const row = DataManager.getData('BossAwardCfg', id)
    return row !== undefined && row.layers <= clearedLayers() && status !== TAKEN
  })
/** Whether the player is strong enough for the next layer. */
function checkTTTChallengeRed(): boolean {
  const layer = clearedLayers() + 1
  const next = layerRow(layer)
  return next !== undefined && landMissingFor(layer) === undefined && ownAttack() >= next.vereDiAttack
}
/** Whether the tower's button has a red dot. */
export const checkTongTianTaRed = (): boolean =>
  checkTTTBossRewardRed() || checkTTTChallengeRed() || towerState()?.status === DUE
