import '../growth/looks.css'
import { SkillManager } from '../../combat/skills/SkillManager'
import { DataManager } from '../../config/DataManager'
import { UIBase } from '../../ui/panels/UIBase'
import { PopManager } from '../../ui/questions/PopManager'
import Emblem from '../growth/Emblem'
import GrowthBox from '../growth/GrowthBox'
import { innerPower } from './tracks'

const RULES =
  '1.消耗元宝开启内功，此后以真气丹修习\n2.每十星为一重，重数越高，真气越厚\n3.真气丹在各处妖兽身上都能寻得'

/** The page of inner power (内功) and the skill that it gives. */
export default class NeiGongView extends UIBase {
  readonly emblem = this.part('emblem', Emblem)
  readonly box = this.part('box', GrowthBox)
  readonly skill = this.child('skill')
  readonly skillIcon = this.sprite('skill/skillIcon')
  readonly txtSkillName = this.label('skill/txtSkillName')
  readonly txtSkillDesc = this.label('skill/txtSkillDesc')
  readonly btnRule = this.button('skill/btnRule', () => PopManager.openRule(RULES))

  override onLoad(): void {
    super.onLoad()
    this.box.follow({
      track: innerPower,
      words: level => {
        const { jieLv = 1, star = 0 } = DataManager.getData('NeiGongCfg', level) ?? {}
        // "h" is 重 in the picture font
        return { name: '内功', level: `${jieLv}h`, stars: star, step: level ? '修习' : '激活' }
      },
      afterDraw: level => this.#drawSkill(level),
    })
  }
  override draw(): void {
    this.box.draw()
  }

  #drawSkill(level: number): void {
    const { jieLv = 1, desc = '', magics1Pars = [] } = DataManager.getData('NeiGongCfg', level) ?? {}
    const [skillId = ''] = magics1Pars
    const skill = DataManager.getData('SkillCfg', skillId)
    this.emblem.show({ name: `第${jieLv}重`, icon: 'meditation', color: '#9fe8d8', words: desc })
    void this.skillIcon.load(SkillManager.getSkillIcon(skillId, 'big'))
    this.skillIcon.gray = !level
    this.txtSkillName.text = skill ? `${skill.name} LV.${jieLv}` : ''
    this.txtSkillDesc.text = skill?.desc ?? ''
  }
}
