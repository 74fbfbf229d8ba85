// Cards (直升卡) that lift a system, like the wings, to a fixed stage.
import { upgradeCardType } from '../../config/enums'
import { rows } from '../../core/rowQueries'
import type { ItemRow } from '../tables'
import { getEquipConfigById } from '../things/rows'

/** The effect (`useAttr`) of the cards for each system. */
const effectOfCards = new Map<upgradeCardType, string>([
  [upgradeCardType.Wing, 'M_WingZhiSheng'],
  [upgradeCardType.FaBao, 'M_FaBaoZhiSheng'],
  [upgradeCardType.ZuJi, 'M_ZuJiZhiSheng'],
  [upgradeCardType.LongHun, 'M_LongHunZhiSheng'],
  [upgradeCardType.ChuanSong, 'M_YuanShenZhiSheng'],
])

/** The row of the player's present stage, or of the piece that would be made. */
interface Stage {
  star?: number
  lv?: number
  itemLv?: number
}

let lastTable: readonly ItemRow[] = []
let cards = new Map<string, ItemRow[]>()
/** The cards by their effect, found once since the table has thousands of rows. */
function cardsByEffect(): typeof cards {
  const items = rows('ItemCfg')
  if (items === lastTable) return cards
  lastTable = items
  cards = new Map(
    [...effectOfCards.values()].map(use => [use, items.filter(({ useAttr }) => useAttr?.[0] === use)]),
  )
  return cards
}

/** All cards for a system; undefined if there are none. */
export function getUpgradeCard(track: upgradeCardType): ItemRow[] | undefined {
  const matching = cardsByEffect().get(effectOfCards.get(track) ?? '')
  return matching?.length ? matching : undefined
}

/** The card that would lift the system from a stage. The caller checks whether the player has one. */
export const getCanUseUpgradeCard = (track: upgradeCardType, stage: Stage): ItemRow | undefined =>
  getUpgradeCard(track)?.find(({ useAttrPars: [from = 0, to = 0] = [] }) => {
    // for the dragon soul, `stage` is the piece that would be made next, and `to` names the one that the card makes
    if (track === upgradeCardType.LongHun) {
      const level = stage.itemLv ?? 0
      return level > Number(from) && level <= (getEquipConfigById(to)?.itemLv ?? 0)
    }
    const level = (track === upgradeCardType.ChuanSong ? stage.lv : stage.star) ?? 0
    return Number(from) <= level && level < Number(to)
  })
