import { mark } from '../../../engine/page/PageSkin'
import { Row } from '../../../engine/page/View'
import { RewardCell, type RewardItem } from '../RewardRow'

/** A place of a ranking. */
interface Place {
  /** Its number, from 1. */
  place: number
  /** The name of the player who has it, or a text if nobody has. */
  holder: string
  /** The holder's value, or the minimum for the place. */
  value?: string
  color?: string
  rewards: readonly RewardItem[]
}

/** The number of places with a medal. */
const MEDALS = 3

/** A row in the list of places (`PlaceList.html`). */
export class PlaceRow extends Row<Place> {
  readonly medal = this.child('medal')
  /** The number of the place. */
  readonly allLevelNum = this.label('medal/allLevelNum')
  /** The holder. */
  readonly yuTxt = this.label('yuTxt')
  /** The holder's value, or the minimum. */
  readonly yuNum = this.label('yuNum')
  readonly rewardlist = this.list('rewardlist', RewardCell)

  show({ place, holder, value = '', color = '', rewards }: Place): void {
    this.allLevelNum.text = place
    for (let medal = 1; medal <= MEDALS; medal++) mark(this.medal, `rank${medal}`, medal === place)
    this.yuTxt.text = holder
    this.yuNum.text = value
    this.yuNum.color = color
    this.rewardlist.data = rewards
  }
}
