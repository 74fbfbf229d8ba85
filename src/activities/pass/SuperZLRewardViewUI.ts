import { UIBase } from '../../ui/panels/UIBase'
import { superPass } from './books'
import PassRewards from './PassRewards'

export default class SuperZLRewardView extends UIBase {
  readonly body = this.part('body', PassRewards)

  override refresh(): void {
    this.body.open(superPass)
  }
  override draw(): void {
    this.body.draw(false)
  }
}
