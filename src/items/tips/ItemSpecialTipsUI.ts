import { COLOR_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { HtmlUtils } from '../../core/HtmlUtils'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { DIR } from '../../world/figures/CritterConst'
import { getItemName, itemRow } from '../things/rows'
import { isBound } from '../things/rules'
import type { ShownItem } from '../things/stock'
import { END } from '../worn/attributes'
import { LookTips } from './LookTips'

declare module '../tables' {
  interface ItemRow {
    /** The level of the soul ring that it gives. */
    itemLv?: number
  }
}

/** The tip of a soul ring (魂环), which is shown at the feet of the player. */
export default class ItemSpecialTips extends LookTips {
  protected readonly panelId = PANEL_ID.ItemSpecialTips

  protected override showLook(item: ShownItem): void {
    const row = itemRow(item.id)
    if (!row) return
    const lines = [row.desc, row.desc2].flatMap(text => (text ? text + END : []))
    if (isBound(item)) lines.push(HtmlUtils.setColor(Lang.txt_tips_bing_1, COLOR_CONST.RED))
    const look = { hunhuanLv: row.itemLv ?? 0 }
    this.body.fill(
      getItemName(item.id),
      { look, dir: DIR.DIR_DOWN_RIGHT },
      HtmlUtils.setColor(lines.join(''), COLOR_CONST.DEFAULT_MAIN),
    )
  }
}
