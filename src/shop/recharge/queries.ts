import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { all, byId, grouped, type Id, rows } from '../../core/rowQueries'
import { PHONE_TYPE, testsPayments } from './rules'
import type { RechargeRow } from './tables'

/** The players who see a recharge, as its `showType`. Rows with other values are never shown. */
const [FOR_ALL, FOR_GAME_MASTERS] = [1, 2]

/** The welfare cards by their type: for each one the card for a week and the permanent one. */
export function getDoubleCardDatas() {
  return grouped(rows('ChaoZhiShuangKaCfg'), row => row.type)
}
/** The row of a gift for recharges: kind 1 counts a single day, kind 2 the sum of several days. */
export function getMrczCfgById(kind: number, id: Id) {
  if (kind === 1) return DataManager.getData('DayChargeCfg', id)
  return kind === 2 ? DataManager.getData('LeiTianChargeCfg', id) : undefined
}
/** The recharges of some types that the player sees: some are for game masters only. */
export function getRechargeDatas(goodsTypes: readonly unknown[]) {
  const isShown = ({ showType }: RechargeRow) =>
    showType === FOR_ALL || (showType === FOR_GAME_MASTERS && testsPayments(GameAPI.me.gm))
  return all('RechargeCfg', { phoneType: PHONE_TYPE })
    .filter(row => goodsTypes.includes(row.goodsType) && isShown(row))
    .sort(byId)
}
