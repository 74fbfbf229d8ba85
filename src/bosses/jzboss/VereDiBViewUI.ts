import { UIBase } from '../../ui/panels/UIBase'
import FieldBosses from './FieldBosses'

/** The bosses of gods and demons. */
export default class VereDiBView extends UIBase {
  static override readonly className: string = 'VereDiBView'

  readonly field = this.part('field', FieldBosses)

  override refresh(params?: { subtab?: number | string } | null): void {
    this.field.open({ amenu: 3, isLocal: false }, params)
  }
  override draw(): void {
    this.field.draw()
  }
}
