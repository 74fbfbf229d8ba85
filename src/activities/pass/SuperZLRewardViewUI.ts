import { PassPage } from './PassPage'
import PassRewards from './PassRewards'
import { openingPass } from './passes'

/** The page with the rewards for the levels of the battle pass of a new server. */
export default class SuperZLRewardView extends PassPage {
  protected readonly pass = openingPass
  readonly body = this.part('body', PassRewards)
}
