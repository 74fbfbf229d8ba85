import { SkillManager } from '../../combat/skills/SkillManager'
import type { SkillRow } from '../../combat/tables'
import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { ComponentBase } from '../../ui/panels/UIBase'
import { TuJianManager } from './TuJianManager'

/** The skill that captures souls, at the player's level, or at level 1 if he doesn't have it yet. */
export default class SoulSkill extends ComponentBase {
  static override readonly className: string = 'SoulSkill'

  readonly skill_item = this.sprite('skill_item')
  readonly txt_name = this.label('txt_name')
  readonly txt_lv = this.label('txt_lv')
  readonly txt_type = this.label('txt_type')
  readonly txt_cd = this.label('txt_cd')
  readonly txt_content = this.rich('txt_content')

  /** Returns the row of the shown level. */
  show(): SkillRow | undefined {
    const id = Number(TuJianManager.getTuJianConst('tuoshiSkillidPrefix'))
    const skill = SkillManager.getSkill(id)
    const row = SkillManager.getSkillCfgByLv(id, skill?.lv ?? 1)
    void this.skill_item.load(SkillManager.getSkillIcon(id, 'big'))
    this.txt_name.text = row?.name ?? ''
    this.txt_lv.text = skill ? `${skill.lv}级` : '未激活'
    this.txt_lv.color = skill ? COLOR_CONST.GREEN : COLOR_CONST.RED
    this.txt_type.text = '主动技能'
    this.txt_cd.text = `${(row?.cd ?? 0) / 1000}秒`
    this.txt_content.text = HtmlUtils.setColor(
      `<color=#e2d4b0>[技能说明]</color>${row?.desc ?? ''}`,
      COLOR_CONST.DEFAULT_MAIN,
    )
    return row
  }
}
