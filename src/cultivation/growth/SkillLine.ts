import { SkillManager } from '../../combat/skills/SkillManager'
import { DataManager } from '../../config/DataManager'
import { Row, widget } from '../../engine/page/View'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'

/** A passive skill that a look or a set of gear gives while the player owns it. */
interface BroughtSkill {
  skillId: string
  /** The player has the skill now. */
  works: boolean
}

/** A line about a passive skill: `<div class="row skill">` with `imgSkill`, `txtSkill` and `txtSkillDesc`. */
export class SkillLine<T extends BroughtSkill = BroughtSkill> extends Row<T> {
  readonly tip = widget(this.node, TipsComp)
  readonly imgSkill = this.sprite('imgSkill')
  readonly txtSkill = this.label('txtSkill')
  readonly txtSkillDesc = this.label('txtSkillDesc')

  show({ skillId, works }: T): void {
    const skill = DataManager.getData('FakeSkillCfg', skillId)
    this.tip.setData(skillId, TIPS_TYPE.SPECIAL_SKILL_TIPS)
    void this.imgSkill.load(SkillManager.getSkillIcon(skill?.icon ?? skillId, 'big'))
    this.imgSkill.gray = !works
    this.txtSkill.text = skill?.name ?? ''
    this.txtSkillDesc.text = skill?.desc ?? ''
  }
}
