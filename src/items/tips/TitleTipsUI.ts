import { RemoveLoadUtils } from '../../core/loading/RemoveLoadUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import type { ShownItem } from '../things/stock'
import { LookTips } from './LookTips'
import { fashionSuitText, titleOf, titleText } from './looks'

/** The tip of a title, which is shown over the head. */
export default class TitleTips extends LookTips {
  protected readonly panelId = PANEL_ID.TitleTips

  protected override showLook(item: ShownItem): void {
    const row = titleOf(item)
    if (!row) return
    const { name = '', resId = 0, imgUrl, id = '' } = row
    const preview = resId ? { effect: resId } : { picture: RemoveLoadUtils.getImgUrl(`images/${imgUrl}`) }
    this.body.fill(name, preview, titleText(item, row), fashionSuitText(id))
  }
}
