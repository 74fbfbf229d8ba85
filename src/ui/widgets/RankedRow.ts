import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'

/** The colours of the cups for the first three: gold, silver and bronze. */
const MEDALS = ['#f2c14e', '#c9d6dc', '#d98a4e']

/** A player in a ranking. The first three have a cup, the others a number. */
export abstract class RankedRow<T> extends Row<T> {
  readonly imgRank = this.sprite('imgRank')
  readonly txtRank = this.label('txtRank')
  readonly txtName = this.label('txtName')

  /** Shows the place, which starts with 1, and the name. */
  protected rank(place: number, name: string): void {
    const color = MEDALS[place - 1]
    this.imgRank.node.active = color !== undefined
    this.txtRank.node.active = color === undefined
    if (color) this.imgRank.show({ icon: 'trophy-cup', color })
    this.txtRank.text = place
    this.txtName.text = GameUtils.getRealName(name)
  }
}
