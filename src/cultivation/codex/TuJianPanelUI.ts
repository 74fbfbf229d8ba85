import { SkillManager } from '../../combat/skills/SkillManager'
import { SKILL_TUJIANSHEHUN } from '../../config/constants'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { RedPointId } from '../../hud/redpoints/RedPointId'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { TabPanel } from '../../ui/panels/TabPanel'

/** The window of the codex (图鉴). Until the player has unlocked it there is only the page for that. */
export default class TuJianPanel extends TabPanel {
  readonly pages = [
    { title: '图 鉴', view: PANEL_ID.TuJianSubView, dots: [RedPointId.tujian_shengji] },
    { title: '炼 化', view: PANEL_ID.TuJianLianHuaView, dots: [RedPointId.tujian_lianhua] },
    { title: '转 化', view: PANEL_ID.TuJianZhuanHuaView },
    { title: '强 化', view: PANEL_ID.TuJianQiangHuaView, dots: [RedPointId.tujian_qianghua] },
    { title: '分 解', view: PANEL_ID.TuJianFenJieView },
  ]
  #isLocked = false

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SKILL_CHANGE, () => this.#isLocked && this.refresh())
  }

  override refresh(params?: unknown): void {
    this.#isLocked = !SkillManager.getSkill(SKILL_TUJIANSHEHUN)
    if (this.#isLocked) {
      this.tab.node.active = false
      this.txtTitle.text = '激 活'
      this.showSubUI(PANEL_ID.TuJianJiHuoView, this.subNode)
    } else {
      super.refresh(params)
      // removes the hint to unlock the codex
      RedPointManager.getInstance().checkRedPointById(RedPointId.tujian_open)
    }
  }
  override draw(): void {
    if (!this.#isLocked) super.draw()
  }
}
