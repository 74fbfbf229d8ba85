import { UIBase } from '../../ui/panels/UIBase'
import FieldBosses from './FieldBosses'

/** The boss finder's page for gods and demons (神魔). */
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
