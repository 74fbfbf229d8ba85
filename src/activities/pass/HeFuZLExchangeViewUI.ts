import { passAfterMerge } from './books'
import PassExchange from './PassExchange'
import { PassPage } from './PassPage'

export default class HeFuZLExchangeView extends PassPage {
  protected readonly book = passAfterMerge
  readonly body = this.part('body', PassExchange)
}
