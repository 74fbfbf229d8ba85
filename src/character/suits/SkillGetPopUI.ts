import { CellType, QuickBarManager } from '../../combat/quickbar/QuickBarManager'
import { SkillManager } from '../../combat/skills/SkillManager'
import { SKILL_XINGCHENGBIAN } from '../../config/constants'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { UIPanel } from '../../ui/panels/UIPanel'

/** What all twelve signs teach has no place on the quick bar yet. */
export default class SkillGetPop extends UIPanel {
  readonly imgSkill = this.sprite('imgSkill')
  readonly txtName = this.label('txtName')
  readonly txtDesc = this.label('txtDesc')
  readonly btnPut = this.button('btnPut', () => this.#put())

  override refresh(): void {
    const skill = SkillManager.getSkill(SKILL_XINGCHENGBIAN)
    this.txtName.text = skill?.model.name ?? ''
    this.txtDesc.text = skill?.model.desc ?? ''
    this.loadRemoteImg(SkillManager.getSkillIcon(SKILL_XINGCHENGBIAN, true), this.imgSkill)
  }

  /** Into the first free place; on a full bar the last one makes room. */
  #put(): void {
    const slots = QuickBarManager.getQuickBarArrByQuickType(CellType.SKILL_CELL)
    const free = slots.find(({ id }) => !id) ?? slots.at(-1)
    if (free) QuickBarManager.saveQuickBarCellData(free.index, SKILL_XINGCHENGBIAN, CellType.SKILL_CELL)
    EventUtils.instance.emit(EventType.REFRESH_QUICKCELL)
    this.closeSelf()
  }
}
