import { UIBase } from '../../ui/panels/UIBase'
import FieldBosses from '../jzboss/FieldBosses'

/** The enemies of gods and demons, for players who have yet to become one. */
export default class VereDiBossView extends UIBase {
  static override readonly className: string = 'VereDiBossView'

  readonly field = this.part('field', FieldBosses)

  override refresh(): void {
    this.field.open({ amenu: 3, isLocal: false })
  }
  override draw(): void {
    this.field.draw()
  }
}
