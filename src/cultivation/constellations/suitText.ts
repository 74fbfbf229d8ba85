// Texts for the set bonus of a constellation's four pieces.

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

/** Texts for the current bonus and for the next one; empty if there is none. */
export function suitText(type: number): [now: Block, next: Block] {
  const worn = all('XingXiuOpenCfg', { type })
    .flatMap(({ place }) => {
      const piece = getItemInfo(place, ItemIndex.xingxiuEquip)
      return piece ? (getXingXiuSultCfgById(piece.id)?.lv ?? []) : 0
    })
    .sort((a, b) => a - b)
  const levels = getXingXiuSuitByType(type)
  const [lowest = 0] = worn
  const isWhole = levels.includes(lowest)
  const level = isWhole ? lowest : (levels[0] ?? 0)
  return [block(type, level, worn), isWhole ? block(type, level + 1, worn) : ['', '']]
}

function block(type: number, level: number, worn: readonly number[]): Block {
  const row = DataManager.getData('XingXiuSuitCfg', `${type}${level}`)
  if (!row) return ['', '']
  const count = worn.filter(tier => tier >= level).length
  const isWhole = count >= PIECES
  const name = format(
    Lang.xingxiuSuitTxt,
    QUALITY_COLOR[level] ?? '',
    row.suitname,
    isWhole ? COLOR_CONST.GREEN : COLOR_CONST.RED,
    count,
    PIECES,
  )
  const gains = MagicManager.getCompareMagicAttr(row.magic, row.magicPars).map(
    ({ name, value }) => `${name}：${value}`,
  )
  return [
    name,
    HtmlUtils.setColor(gains.join('<br/>'), isWhole ? COLOR_CONST.GREEN : COLOR_CONST.DEFAULT_MAIN),
  ]
}
