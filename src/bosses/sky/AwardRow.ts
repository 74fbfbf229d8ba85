import { RewardCell, type RewardItem } from '../../activities/pages/RewardRow'
import { Row } from '../../engine/page/View'

interface Award {
  layers: string | number
  reward: readonly RewardItem[]
  /** The text that says why it can't be claimed; `undefined` if it can, or was claimed. */
  hindrance: string | undefined
  isTaken: boolean
  claim(): void
}

/** A reward for some layers of the sky tower: not available yet, ready to claim, or claimed. */
export class AwardRow extends Row<Award> {
  readonly txtLayer = this.label('txtLayer')
  readonly rewards = this.list('rewards', RewardCell)
  readonly txtNo = this.label('txtNo')
  readonly imgGot = this.child('imgGot')
  readonly btnGet = this.button('btnGet', () => this.data.claim())

  show({ layers, reward, hindrance, isTaken }: Award): void {
    this.txtLayer.text = layers
    this.rewards.data = [...reward]
    this.txtNo.text = hindrance ?? ''
    this.txtNo.node.active = hindrance !== undefined
    this.imgGot.active = hindrance === undefined && isTaken
    this.btnGet.node.active = hindrance === undefined && !isTaken
  }
}
