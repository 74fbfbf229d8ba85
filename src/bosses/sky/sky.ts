// The sky tower as the player stands with it.
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import type { EveryDayAwardRow, TongTianTaRow } from './tables'

/** How the reward of the day stands. */
export const [DUE, TAKEN] = [1, 2]

export const tower = () => GameAPI.me.tongtiantaInfo
/** The highest layer that is cleared. */
export const cleared = (): number => tower()?.layers ?? 0
export const layerRow = (layer: number): TongTianTaRow | undefined =>
  DataManager.getData('TongTianTaCfg', layer)
export const ownAttack = (): number => GameAPI.numberOf(ATT.vereDiAttackValue)
/** The land of gods and demons that one has to reach first; undefined where nothing bars the way. */
export function landBefore(layer: number): number | undefined {
  const land = layerRow(layer)?.vereDiLand ?? 0
  return GameAPI.verediLv < land ? land : undefined
}

/** The top layer. */
export const getTTTMaxLevelCfg = (): number =>
  Math.max(0, ...(DataManager.getDatas('TongTianTaCfg') ?? []).map(({ index }) => index))

/** The lowest of the five layers that one sees around one's own. */
export function lowestShown(layer: number, top: number): number {
  if (layer + 2 >= top) return Math.max(1, top - 4)
  return Math.max(1, layer - 2)
}

/** An automatic fight goes on on the next layer. */
export const climb = { fightsOn: false }

// ---- the reward of the day ----

const layersOf = ({ index }: EveryDayAwardRow): [low: number, high: number] => {
  const [low = 0, high = low] = String(index).split('-').map(Number)
  return [low, high]
}
interface DayReward {
  row: EveryDayAwardRow
  /** Not there yet, or already farther; undefined where it is the player's. */
  away: '暂未到达' | '已达更高' | undefined
}

/** The player's own comes first. */
export function dayRewards(rows: readonly EveryDayAwardRow[], layers = 0, status = 0): DayReward[] {
  const last = rows.at(-1)
  const top = last ? layersOf(last)[1] : 0
  const holds = (row: EveryDayAwardRow, layer: number) => {
    const [low, high] = layersOf(row)
    return low <= layer && layer <= high
  }
  const reached = Math.min(layers || 1, top)
  const own = rows.find(row => holds(row, layers))
  const order = own ? [own, ...rows.filter(row => row !== own)] : rows
  return order.map(row => {
    const [low, high] = layersOf(row)
    if (status !== 0 && holds(row, reached)) return { row, away: undefined }
    return { row, away: low < high && high < reached ? '已达更高' : '暂未到达' }
  })
}

// ---- what waits for the player ----

export const checkTTTBossRewardRed = (): boolean =>
  (tower()?.rewards ?? []).some(({ id, status }) => {
    const row = DataManager.getData('BossAwardCfg', id)
    return row !== undefined && row.layers <= cleared() && status !== TAKEN
  })
function checkTTTChallengeRed(): boolean {
  const layer = cleared() + 1
  const next = layerRow(layer)
  return next !== undefined && landBefore(layer) === undefined && ownAttack() >= next.vereDiAttack
}
export const checkTongTianTaRed = (): boolean =>
  checkTTTBossRewardRed() || checkTTTChallengeRed() || tower()?.status === DUE
