import { Cell, type Share } from '../../activities/pages/RewardRow'
import { Row } from '../../engine/page/View'

interface Award {
  layers: string | number
  reward: readonly Share[]
  /** Why it isn't there to be had; undefined where it is. */
  away: string | undefined
  isTaken: boolean
  claim(): void
}

/** What one has for some layers of the tower: later, now, or already. */
export class AwardRow extends Row<Award> {
  readonly txtLayer = this.label('txtLayer')
  readonly rewards = this.list('rewards', Cell)
  readonly txtNo = this.label('txtNo')
  readonly imgGot = this.child('imgGot')
  readonly btnGet = this.button('btnGet', () => this.data.claim())

  show({ layers, reward, away, isTaken }: Award): void {
    this.txtLayer.text = layers
    this.rewards.data = [...reward]
    this.txtNo.text = away ?? ''
    this.txtNo.node.active = away !== undefined
    this.imgGot.active = away === undefined && isTaken
    this.btnGet.node.active = away === undefined && !isTaken
  }
}
