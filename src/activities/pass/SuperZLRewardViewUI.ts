import { openingPass } from './books'
import { PassPage } from './PassPage'
import PassRewards from './PassRewards'

export default class SuperZLRewardView extends PassPage {
  protected readonly book = openingPass
  readonly body = this.part('body', PassRewards)
}
