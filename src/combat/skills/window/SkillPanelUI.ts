import { ConfigAPI } from '../../../core/ConfigAPI'
import { PANEL_ID } from '../../../ui/panels/PANEL_ID'
import { type TabPage, TabPanel } from '../../../ui/panels/TabPanel'

/** The skill window: the player's skills, and on phones the settings of the skill and item buttons. */
export default class SkillPanel extends TabPanel {
  readonly pages = [
    { title: '技 能', view: PANEL_ID.SkillView },
    { title: '设 置', view: PANEL_ID.QuickSetSkinView },
    { title: '道 具', view: PANEL_ID.QuickSetPropView },
  ]

  /** The pages for settings are only offered on phones. With a mouse the player drags skills and items to the keys. */
  protected override isOffered(page: TabPage): boolean {
    return super.isOffered(page) && (ConfigAPI.isMobile || page === this.pages[0])
  }
}
