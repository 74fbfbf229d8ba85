import { UIBase } from '../../ui/panels/UIBase'
import FieldBosses, { GODS_AND_DEMONS } from '../jzboss/FieldBosses'

/** The page that shows the bosses of gods and demons (神魔) to players who haven't become one yet. */
export default class VereDiBossView extends UIBase {
  static override readonly className: string = 'VereDiBossView'

  readonly field = this.part('field', FieldBosses)

  override refresh(): void {
    this.field.open(GODS_AND_DEMONS)
  }
  override draw(): void {
    this.field.draw()
  }
}
