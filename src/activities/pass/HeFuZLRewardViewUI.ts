import { UIBase } from '../../ui/panels/UIBase'
import { mergedPass } from './books'
import PassRewards from './PassRewards'

export default class HeFuZLRewardView extends UIBase {
  readonly body = this.part('body', PassRewards)

  override refresh(): void {
    this.body.open(mergedPass)
  }
  override draw(): void {
    this.body.draw(false)
  }
}
