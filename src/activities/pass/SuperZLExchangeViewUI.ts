import { UIBase } from '../../ui/panels/UIBase'
import { superPass } from './books'
import PassExchange from './PassExchange'

export default class SuperZLExchangeView extends UIBase {
  readonly body = this.part('body', PassExchange)

  override refresh(): void {
    this.body.open(superPass)
  }
  override draw(): void {
    this.body.draw(false)
  }
}
