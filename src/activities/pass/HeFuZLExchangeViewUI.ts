import { UIBase } from '../../ui/panels/UIBase'
import { mergedPass } from './books'
import PassExchange from './PassExchange'

export default class HeFuZLExchangeView extends UIBase {
  readonly body = this.part('body', PassExchange)

  override refresh(): void {
    this.body.open(mergedPass)
  }
  override draw(): void {
    this.body.draw(false)
  }
}
