import { PassPage } from './PassPage'
import PassRewards from './PassRewards'
import { passAfterMerge } from './passes'

/** The page with the rewards for the levels of the battle pass after a merge. */
export default class HeFuZLRewardView extends PassPage {
  protected readonly pass = passAfterMerge
  readonly body = this.part('body', PassRewards)
}
