import { UIBase } from '../../ui/panels/UIBase'
import type { PassPart } from './PassPart'
import type { BattlePass } from './passes'

/** A page in the window of a pass. Its content is a `PassPart`, which both passes use. */
export abstract class PassPage extends UIBase {
  protected abstract readonly pass: BattlePass
  abstract readonly body: PassPart

  override refresh(): void {
    this.body.open(this.pass)
  }
  override draw(): void {
    this.body.draw()
  }
}
