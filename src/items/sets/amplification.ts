// The amplification of gear (增幅): by how much a slot's base attributes are raised by dominion (主宰), enchanting (附魔),
// fashions and the gear of heaven's emperor (天帝).
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { multiply } from '../../core/numbers'
import { rows } from '../../core/rowQueries'
import { ItemIndex } from '../things/ItemConst'
import { getItemInfo } from '../things/queries'
import { END, title } from '../worn/attributes'
import { enchantment, levelOf } from '../worn/mainAttributes'
import type { Piece } from '../worn/piece'

const { DEFAULT_MAIN, GREEN, PINK } = COLOR_CONST
/** The equipment that a set of fashions strengthens: the ten ordinary pieces, or gear of gods and demons. */
const ORDINARY = '5'
const OF_GODS = '6'

/** The slot in which the piece is worn, or would be worn. */
const slotOf = ({ posX, posY, row }: Piece): number => (posX === row.otherIndex ? posY : row.putSpace)
const slotName = (piece: Piece): string =>
  (piece.posX === ItemIndex.vereDiEquip ? Lang.shenmoplacenames : Lang.placenames)[slotOf(piece)] ?? ''

/** The share that a set of fashions adds to such equipment, by its lowest star; -1 if the player lacks a part of it. */
function fashionShare(kind: typeof ORDINARY | typeof OF_GODS): number {
  const row = rows('FashionSuitCfg').find(({ magic2 }) =>
    (Array.isArray(magic2) ? magic2.map(String) : magic2)?.includes(kind),
  )
  if (!row) return -1
  const { me } = GameAPI
  const stars = [
    me.getFashion(row.cloth)?.fashion_star,
    me.getFashion(row.weapon)?.fashion_star,
    me.getTitle(row.title)?.star,
  ]
  const lowest = Math.min(...stars.map(star => star ?? -1))
  return lowest > -1 ? Number(row.magicPars2?.[0]?.[lowest]?.[1] ?? -1) : -1
}
const getSuitAdd = (): number => fashionShare(ORDINARY)
const getVereDiSuitAdd = (): number => fashionShare(OF_GODS)

/** The row of the heaven's emperor piece that strengthens this piece of Pangu's gear: the one in the same slot. */
function getPanGuAdd(piece: Piece) {
  return DataManager.getData('PanGuAddCfg', getItemInfo(slotOf(piece), ItemIndex.tianDiEquip)?.id ?? '')
}

interface Share {
  name: string
  desc: string | undefined
  share: number
}

/** The lines of the text, each with its share. */
function sharesOf(piece: Piece): Share[] {
  const { posX, posY, row } = piece
  const shares: Share[] = []
  // the gear of the zodiac (生肖) has no dominion
  const dominion = posX === ItemIndex.xingzuoEquip ? 0 : levelOf('zhuZaiList', piece)
  const dominionRow = dominion
    ? DataManager.getData('EquipShenZhuangCfg', `${posX}_${posY}_${dominion}`)
    : undefined
  if (dominionRow?.desc)
    shares.push({
      name: '主        宰：',
      desc: dominionRow.desc,
      share: Number(dominionRow.magicPars2) || 0,
    })
  const enchanted = enchantment(piece).row
  if (enchanted?.desc)
    shares.push({ name: '附        魔：', desc: enchanted.desc, share: Number(enchanted.magicPars2) || 0 })
  let fashion = -1
  if (posX === ItemIndex.equip) fashion = getSuitAdd()
  else if (posX === ItemIndex.vereDiEquip) fashion = getVereDiSuitAdd()
  if (fashion > -1)
    shares.push({
      name: '时        装：',
      desc: `${slotName(piece)}基础属性+${multiply(100, fashion)}%`,
      share: fashion,
    })
  const heaven = row.otherIndex === ItemIndex.panguPageEquip ? getPanGuAdd(piece) : undefined
  if (heaven?.desc)
    shares.push({ name: '天        帝：', desc: heaven.desc, share: Number(heaven.magicPars2) || 0 })
  return shares
}

/** The text about the amplification of the piece's slot; empty if there is none. */
export function showZengFuInfo(piece: Piece): string {
  const shares = sharesOf(piece)
  const total = shares.reduce((sum, { share }) => sum + share, 0)
  if (total <= 0) return ''
  // `slotName` doesn't know the slots of the zodiac: it would call them weapon, clothes and so on
  const isOfZodiac = piece.posX === ItemIndex.xingzuoEquip
  const totalText = HtmlUtils.setColor(`(${slotName(piece)}基础属性+${(100 * total).toFixed(2)}%)`, GREEN)
  const lines = shares.map(
    ({ name, desc = '' }) => HtmlUtils.setColor(name + HtmlUtils.setColor(desc, PINK), DEFAULT_MAIN) + END,
  )
  return title('[增幅属性]', isOfZodiac ? '' : totalText) + lines.join('')
}
