import { COLOR_CONST } from '../../config/enums'
import type { Row as TableRow } from '../../config/tables'
import { Label } from '../../engine/page/Label'
import { Row, widget } from '../../engine/page/View'
import AttrBaseComp, { isHighlighted } from '../../ui/costs/AttrBaseComp'
import { BoxPanel } from '../../ui/panels/BoxPanel'
import { bonusText, linesOf, piecesOf } from './gains'
import { suitLevel } from './queries'

type SuitRow = TableRow<'FashionSuitCfg'>

class PieceRow extends Row<{ name: string; isOwned: boolean }> {
  readonly caption = widget(this.node, Label)

  show({ name, isOwned }: { name: string; isOwned: boolean }): void {
    this.caption.text = name
    this.caption.color = isOwned ? COLOR_CONST.PL_GREEN : COLOR_CONST.DEFAULT_MAIN
  }
}

/** The bonus for a number of pieces, and how many pieces the player owns. */
interface Tier {
  suit: SuitRow
  owned: number
}

class TierRow extends Row<Tier> {
  readonly txtName = this.label('txtName')
  readonly txtCount = this.label('txtCount')
  readonly attrs = this.part('attrs', AttrBaseComp)
  readonly txtBonus = this.label('txtBonus')

  show({ suit, owned }: Tier): void {
    const { name = '', suitnum = 0, magic, magicPars } = suit
    this.txtName.text = name
    this.txtName.color = COLOR_CONST.GETWAY
    this.txtCount.text = `(${Math.min(owned, suitnum)}/${suitnum})`
    this.txtCount.color = owned >= suitnum ? COLOR_CONST.GREEN : COLOR_CONST.RED
    this.attrs.show(
      linesOf([magic, magicPars]).map(line =>
        isHighlighted(line) ? { ...line, sysColor: COLOR_CONST.PINK } : line,
      ),
    )
    this.txtBonus.text = bonusText(suit, suitLevel(suit))
  }
}

const MAX_TIERS = 5

/** A box about a set of clothes, weapon and title: its pieces, and the bonus for each number of pieces. */
export default class ClothespressSuitTips extends BoxPanel {
  readonly pieces = this.list('pieces', PieceRow)
  readonly tiers = this.list('tiers', TierRow)

  override refresh({ datas = [] }: { datas?: readonly SuitRow[] } = {}): void {
    const [first] = datas
    const pieces = first ? piecesOf(first) : []
    const owned = pieces.filter(({ isOwned }) => isOwned).length
    this.pieces.data = pieces
    this.tiers.data = datas.slice(0, MAX_TIERS).map(suit => ({ suit, owned }))
  }
}
