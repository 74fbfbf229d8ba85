import { mergedPass } from './books'
import PassExchange from './PassExchange'
import { PassPage } from './PassPage'

export default class HeFuZLExchangeView extends PassPage {
  protected readonly book = mergedPass
  readonly body = this.part('body', PassExchange)
}
