import { UIBase } from '../../ui/panels/UIBase'
import FieldBosses, { FIELD } from './FieldBosses'

/** The boss finder's page of field bosses (野外). */
export default class YeWaiBossView extends UIBase {
  static override readonly className: string = 'YeWaiBossView'

  readonly field = this.part('field', FieldBosses)

  override refresh(params?: { subtab?: number | string } | null): void {
    this.field.open(FIELD, params)
  }
  override draw(): void {
    this.field.draw()
  }
}
