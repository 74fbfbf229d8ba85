// Cards that lift something that grows to a fixed stage.
import { upgradeCardType } from '../../config/enums'
import { rows } from '../../core/rowQueries'
import type { ItemRow } from '../tables'
import { getEquipConfigById } from '../things/rows'

/** What using a card does, by what it raises. */
const uses = new Map<upgradeCardType, string>([
  [upgradeCardType.Wing, 'M_WingZhiSheng'],
  [upgradeCardType.FaBao, 'M_FaBaoZhiSheng'],
  [upgradeCardType.ZuJi, 'M_ZuJiZhiSheng'],
  [upgradeCardType.LongHun, 'M_LongHunZhiSheng'],
  [upgradeCardType.ChuanSong, 'M_YuanShenZhiSheng'],
])

/** The row of the stage that one has, or of the piece that would be made. */
interface Stage {
  star?: number
  lv?: number
  itemLv?: number
}

let table: readonly ItemRow[] = []
let cards = new Map<string, ItemRow[]>()
/** Read once from a table of thousands. */
function gather(): typeof cards {
  const now = rows('ItemCfg')
  if (now === table) return cards
  table = now
  cards = new Map([...uses.values()].map(use => [use, now.filter(({ useAttr }) => useAttr?.[0] === use)]))
  return cards
}

export function getUpgradeCard(track: upgradeCardType): ItemRow[] | undefined {
  const found = gather().get(uses.get(track) ?? '')
  return found?.length ? found : undefined
}

/** Whether the player has one is for the caller to ask. */
export const getCanUseUpgradeCard = (track: upgradeCardType, stage: Stage): ItemRow | undefined =>
  getUpgradeCard(track)?.find(({ useAttrPars: [from = 0, to = 0] = [] }) => {
    if (track === upgradeCardType.LongHun) {
      const level = stage.itemLv ?? 0
      return level > Number(from) && level <= (getEquipConfigById(to)?.itemLv ?? 0)
    }
    const level = (track === upgradeCardType.ChuanSong ? stage.lv : stage.star) ?? 0
    return Number(from) <= level && level < Number(to)
  })
