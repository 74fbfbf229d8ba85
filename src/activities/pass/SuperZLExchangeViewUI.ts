import { openingPass } from './books'
import PassExchange from './PassExchange'
import { PassPage } from './PassPage'

export default class SuperZLExchangeView extends PassPage {
  protected readonly book = openingPass
  readonly body = this.part('body', PassExchange)
}
