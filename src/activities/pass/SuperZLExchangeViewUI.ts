import PassExchange from './PassExchange'
import { PassPage } from './PassPage'
import { openingPass } from './passes'

/** The page on which players exchange surplus experience of the battle pass of a new server for chests. */
export default class SuperZLExchangeView extends PassPage {
  protected readonly pass = openingPass
  readonly body = this.part('body', PassExchange)
}
