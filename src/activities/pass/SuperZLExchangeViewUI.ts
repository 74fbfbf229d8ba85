import { superPass } from './books'
import PassExchange from './PassExchange'
import { PassPage } from './PassPage'

export default class SuperZLExchangeView extends PassPage {
  protected readonly book = superPass
  readonly body = this.part('body', PassExchange)
}
