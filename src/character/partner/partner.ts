import { DataManager } from '../../config/DataManager'
import { GameAPI } from '../../core/GameAPI'
import { ItemManager } from '../../items/things/ItemManager'

export const skinLevel = (skin: string): number =>
  GameAPI.selfData?.partnerSkinList.find(({ strValue }) => strValue === skin)?.intValue ?? 0

type Price = readonly (readonly [item: string, count: number])[] | undefined
const canPay = (price: Price): boolean =>
  price?.every(([id, count]) => ItemManager.getAllItemCountById(id) >= count) ?? true

/** One more level of the partner can be paid. */
export function canRaise(): boolean {
  const self = GameAPI.selfData
  const level = self?.partnerId ?? 0
  const row = DataManager.getData('HuoBanLevelCfg', level)
  if (!self || !row || !DataManager.getData('HuoBanLevelCfg', level + 1)) return false
  return canPay(row.needItem) && self.allMoney >= (row.needMoney ?? 0)
}
/** Skins are for who has a partner. */
export function canRaiseSkin(skin: string): boolean {
  const row = DataManager.getData('HuoBanSkinLevelCfg', `${skin}_${skinLevel(skin)}`)
  return Boolean(GameAPI.selfData?.partnerId && row?.needItem?.length && canPay(row.needItem))
}
