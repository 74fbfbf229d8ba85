import PassExchange from './PassExchange'
import { PassPage } from './PassPage'
import { passAfterMerge } from './passes'

/** The page on which players exchange surplus experience of the battle pass after a merge for chests. */
export default class HeFuZLExchangeView extends PassPage {
  protected readonly pass = passAfterMerge
  readonly body = this.part('body', PassExchange)
}
