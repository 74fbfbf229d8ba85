import { Lang } from '../../config/Lang'
import { HtmlUtils } from '../../core/HtmlUtils'
import { UIPanel } from '../../ui/panels/UIPanel'

/** The rules of offline hunting. */
export default class AutoGuizePanel extends UIPanel {
  readonly txtRule = this.rich('txtRule')

  override draw(): void {
    this.txtRule.text = HtmlUtils.setHtmlTextColor(Lang.lixianguaji_guize_title_2)
  }
}
