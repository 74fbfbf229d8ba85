import { format } from '../../../config/Lang'
import { checkIsShowSubOpenActivity } from '../../checks/visibility'
import type { SubActiveRow } from '../../tables'
import { PlacesPage } from './PlacesPage'

/** Rewards for the first players who reach a target of any kind. */
export default class FuLiHuoDongView extends PlacesPage {
  /** The name of what counts. */
  readonly textName = this.label('textName')

  override draw(): void {
    super.draw()
    this.textName.text = this.data?.txts?.split('@')[1] ?? ''
  }
  protected ownText(template: string, count: string): string {
    return format(template, count)
  }
  /** Its rewards have `showConditions` in place of `showCondition`. */
  protected override isShown({ pid, id }: SubActiveRow): boolean {
    return checkIsShowSubOpenActivity(pid, id)
  }
}
