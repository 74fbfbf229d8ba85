import type { BuffRow, SkillRow } from '../../combat/tables'
import { ListItemComp } from '../widgets/ListItemComp'

/** A skill or a buff in the lists of the skill editor. The list itself controls the mark "selectedFlag". */
export default class SkillEditItem extends ListItemComp {
  static override readonly className: string = 'SkillEditItem'

  readonly txtName = this.label('txtName')

  /** Shows a skill. */
  init({ id, name }: SkillRow): void {
    this.txtName.text = `${id} ${name}`
  }
  /** Shows a buff. */
  initId({ id }: BuffRow): void {
    this.txtName.text = id
  }
}
