import type { Row } from '../../config/tables'
import { all, type Id } from '../../core/rowQueries'
import { ItemIndex } from '../../items/things/ItemConst'

/** The suits of 天罡 gear of a kind, indexed by their equipment level; levels without a suit are left out. */
export function getGameBaguaEquipSuit(suitType: Id) {
  const suits: Row<'EquipSuitCfg'>[] = []
  for (const row of all('EquipSuitCfg', { weiDu: ItemIndex.tiangangEquip, suitType }))
    suits[Number(row.equipLevel)] = row
  return suits
}
