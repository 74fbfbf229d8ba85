import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { all, byId, grouped, type Id, rows } from '../../core/rowQueries'
import { PHONE_TYPE, testsPayments } from './rules'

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
  const shown = (showType: number) => showType === 1 || (showType === 2 && testsPayments(GameAPI.me.gm))
  return all('RechargeCfg', { phoneType: PHONE_TYPE })
    .filter(row => goodsTypes.includes(row.goodsType) && shown(Number(row.showType)))
    .sort(byId)
}
