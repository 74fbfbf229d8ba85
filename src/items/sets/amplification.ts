// By how much a slot's base attributes are raised: by dominion, enchanting, fashions and the emperor of heaven.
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
/** What a fashion suit strengthens. */
const WORN = '5'
const VEREDI = '6'

/** Where it is worn, or would be. */
const slotOf = ({ posX, posY, row }: Piece): number => (posX === row.otherIndex ? posY : row.putSpace)
const slotName = (piece: Piece): string =>
  (piece.posX === ItemIndex.vereDiEquip ? Lang.shenmoplacenames : Lang.placenames)[slotOf(piece)] ?? ''

/** The share that the player's fashions give by their lowest star; -1 while one of them is missing. */
function fashionShare(kind: string): number {
  const row = rows('FashionSuitCfg').find(({ magic2 }) =>
    (Array.isArray(magic2) ? magic2.map(String) : magic2)?.includes(kind),
  )
  if (!row) return -1
  const { me } = GameAPI
  const stars = [
    me.getFashion(row.cloth)?.fashion_star,
    me.getFashion(row.weapon)?.fashion_star,
    me.getTitle(row.title)?.star,
  ].map(star => star ?? -1)
  const lowest = Math.min(...stars)
  return lowest > -1 ? Number(row.magicPars2?.[0]?.[lowest]?.[1] ?? -1) : -1
}
const getSuitAdd = (): number => fashionShare(WORN)
const getVereDiSuitAdd = (): number => fashionShare(VEREDI)

/** What the piece of heaven's emperor in the same slot gives to one of Pangu. */
function getPanGuAdd(piece: Piece) {
  return DataManager.getData('PanGuAddCfg', getItemInfo(slotOf(piece), ItemIndex.tianDiEquip)?.id ?? '')
}

interface Share {
  name: string
  desc: string | undefined
  share: number
}

function sharesOf(piece: Piece): Share[] {
  const { posX, posY, row } = piece
  const shares: Share[] = []
  const dominion = posX === ItemIndex.xingzuoEquip ? 0 : levelOf('zhuZaiList', piece)
  const raised = dominion
    ? DataManager.getData('EquipShenZhuangCfg', `${posX}_${posY}_${dominion}`)
    : undefined
  if (raised?.desc)
    shares.push({ name: '主        宰：', desc: raised.desc, share: Number(raised.magicPars2) || 0 })
  const enchanted = enchantment(piece).row
  if (enchanted?.desc)
    shares.push({ name: '附        魔：', desc: enchanted.desc, share: Number(enchanted.magicPars2) || 0 })
  const fashion =
    posX === ItemIndex.equip ? getSuitAdd() : posX === ItemIndex.vereDiEquip ? getVereDiSuitAdd() : -1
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

export function showZengFuInfo(piece: Piece): string {
  const shares = sharesOf(piece)
  const total = shares.reduce((sum, { share }) => sum + share, 0)
  if (total <= 0) return ''
  const isStar = piece.posX === ItemIndex.xingzuoEquip
  const sum = HtmlUtils.setColor(`(${slotName(piece)}基础属性+${(100 * total).toFixed(2)}%)`, GREEN)
  const lines = shares.map(
    ({ name, desc = '' }) => HtmlUtils.setColor(name + HtmlUtils.setColor(desc, PINK), DEFAULT_MAIN) + END,
  )
  return title('[增幅属性]', isStar ? '' : sum) + lines.join('')
}
