import { SkillManager } from '../../combat/skills/SkillManager'
import { SKILL_XINGCHENGBIAN } from '../../config/constants'
import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { ItemIndex } from '../../items/things/ItemConst'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/tipsViews'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import EffectConst from '../../world/figures/EffectConst'
import { SetPanel } from './SetPanel'
import { tierOf } from './SetSlot'

const SIGNS = ['子鼠', '丑牛', '寅虎', '卯兔', '辰龙', '巳蛇', '午马', '未羊', '申猴', '酉鸡', '戌狗', '亥猪']
/** The highest level of the set. */
const HIGHEST = 100

/** The window of the zodiac set (生肖). All twelve pieces together give a skill. */
export default class XingZuoPanel extends SetPanel {
  protected readonly container = ItemIndex.xingzuoEquip
  protected readonly names = SIGNS
  protected readonly slots = this.slotsAt(SIGNS.length, slot => `place_${slot}`)

  readonly node_pos = this.part('node_pos', EffectUIComp)
  readonly node_skill = this.part('node_skill', TipsComp)
  readonly imgSkill = this.sprite('node_skill/imgSkill')
  readonly txtSkill = this.label('node_skill/txtSkill')
  readonly skillLv = this.digits('node_skill/skillLv')
  readonly txtState = this.label('txtState')
  /** The level of the set that is shown. */
  minlv = 0

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.SKILL_CHANGE, ({ id }) => {
      const isSetSkill = SkillManager.getSkillConfig(id)?.id === SKILL_XINGCHENGBIAN
      if (isSetSkill && this.node.running) this.showSet()
    })
  }
  override draw(): void {
    this.node_pos.play(EffectConst.SHENG_XIAO)
    super.draw()
  }

  /** Shows the level of the set's skill: the player's own as the server sent it, that of others from their pieces. */
  protected override showSet(): void {
    const learned = SkillManager.getSkill(SKILL_XINGCHENGBIAN)
    const weakest = Math.min(HIGHEST, ...this.worn.map(tierOf))
    const lv = this.otherPlayer ? weakest : (learned?.lv ?? 0)
    this.minlv = lv
    const model = SkillManager.getSkillCfgByLv(SKILL_XINGCHENGBIAN, Math.max(1, lv))
    this.skillLv.text = lv ? `${lv}${LEVLE_FORMAT.JIE}` : ''
    this.txtSkill.text = model?.name ?? ''
    this.imgSkill.gray = !lv
    this.loadRemoteImg(SkillManager.getSkillIcon(SKILL_XINGCHENGBIAN, 'big'), this.imgSkill)
    const record = { exp: 0, cdEndTime: 0, ...learned, id: model?.realId ?? '', lv, model }
    this.node_skill.setData(record, TIPS_TYPE.SKILL_TIPS)
    const count = this.worn.filter(Boolean).length
    this.txtState.text = lv
      ? (model?.desc ?? '')
      : `集齐十二生肖领悟「${model?.name ?? ''}」，已佩戴${count}/${SIGNS.length}`
  }
}
