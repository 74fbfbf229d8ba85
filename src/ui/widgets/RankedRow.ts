import { GameUtils } from '../../core/GameUtils'
import { Row } from '../../engine/page/View'

/** Gold, silver and bronze. */
const MEDALS = ['#f2c14e', '#c9d6dc', '#d98a4e']

/** A player in a ranking: the first three have a cup, the others their number. */
export abstract class RankedRow<T> extends Row<T> {
  readonly imgRank = this.sprite('imgRank')
  readonly txtRank = this.label('txtRank')
  readonly txtName = this.label('txtName')

  protected rank(place: number, name: string): void {
    const color = MEDALS[place - 1]
    this.imgRank.node.active = color !== undefined
    this.txtRank.node.active = color === undefined
    if (color) this.imgRank.show({ icon: 'trophy-cup', color })
    this.txtRank.text = place
    this.txtName.text = GameUtils.getRealName(name)
  }
}
