// Texts for the set bonus of a constellation's four pieces. It has a tier for each tier of gear, and the piece of the
// lowest tier decides.
import { QUALITY_COLOR } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { format, Lang } from '../../config/Lang'
import { HtmlUtils } from '../../core/HtmlUtils'
import { MagicManager } from '../../core/MagicManager'
import { all } from '../../core/rowQueries'
import { ItemIndex } from '../../items/things/ItemConst'
import { getItemInfo } from '../../items/things/queries'
import { getXingXiuSuitByType, getXingXiuSultCfgById } from './queries'

/** How many pieces a constellation has. */
const PIECES = 4
type Block = readonly [name: string, gains: string]
const EMPTY: Block = ['', '']

/** Texts for the current bonus and for the next one. Without a bonus the first one is shown as the current one. */
export function suitText(type: number): [now: Block, next: Block] {
  const wornTiers = all('XingXiuOpenCfg', { type }).flatMap(({ place }) => {
    const piece = getItemInfo(place, ItemIndex.xingxiuEquip)
    // an empty slot counts as tier 0, and a piece of no set not at all
    return piece ? (getXingXiuSultCfgById(piece.id)?.lv ?? []) : 0
  })
  const tiers = getXingXiuSuitByType(type)
  const lowestWorn = wornTiers.length ? Math.min(...wornTiers) : 0
  if (!tiers.includes(lowestWorn)) return [block(type, tiers[0] ?? 0, wornTiers), EMPTY]
  return [block(type, lowestWorn, wornTiers), block(type, lowestWorn + 1, wornTiers)]
}

/** The text for a tier; empty if there is no such tier. */
function block(type: number, tier: number, wornTiers: readonly number[]): Block {
  const row = DataManager.getData('XingXiuSuitCfg', `${type}${tier}`)
  if (!row) return EMPTY
  const count = wornTiers.filter(worn => worn >= tier).length
  const isWhole = count >= PIECES
  const name = format(
    Lang.xingxiuSuitTxt,
    QUALITY_COLOR[tier] ?? '',
    row.suitname,
    isWhole ? COLOR_CONST.GREEN : COLOR_CONST.RED,
    count,
    PIECES,
  )
  const gains = MagicManager.getCompareMagicAttr(row.magic, row.magicPars).map(
    gain => `${gain.name}：${gain.value}`,
  )
  return [
    name,
    HtmlUtils.setColor(gains.join('<br/>'), isWhole ? COLOR_CONST.GREEN : COLOR_CONST.DEFAULT_MAIN),
  ]
}
