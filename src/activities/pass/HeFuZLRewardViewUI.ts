import { passAfterMerge } from './books'
import { PassPage } from './PassPage'
import PassRewards from './PassRewards'

export default class HeFuZLRewardView extends PassPage {
  protected readonly book = passAfterMerge
  readonly body = this.part('body', PassRewards)
}
