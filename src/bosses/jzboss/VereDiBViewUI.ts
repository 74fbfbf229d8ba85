import { UIBase } from '../../ui/panels/UIBase'
import FieldBosses, { GODS_AND_DEMONS } from './FieldBosses'

/** The boss finder's page for gods and demons (神魔). */
export default class VereDiBView extends UIBase {
  static override readonly className: string = 'VereDiBView'

  readonly field = this.part('field', FieldBosses)

  override refresh(params?: { subtab?: number | string } | null): void {
    this.field.open(GODS_AND_DEMONS, params)
  }
  override draw(): void {
    this.field.draw()
  }
}
