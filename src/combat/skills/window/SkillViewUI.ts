import { COLOR_CONST } from '../../../config/enums'
import { CmdUtils } from '../../../core/CmdUtils'
import { EventProxy } from '../../../core/EventProxy'
import { EventType } from '../../../core/EventType'
import { Label } from '../../../engine/page/Label'
import { Row, widget } from '../../../engine/page/View'
import { getAllItemCountById } from '../../../items/things/queries'
import { useItemById } from '../../../items/things/useItem'
import { UIBase } from '../../../ui/panels/UIBase'
import { PopManager } from '../../../ui/questions/PopManager'
import { ListComp } from '../../../ui/widgets/ListComp'
import type { SkillRow } from '../../tables'
import { type ListedSkill, SkillManager } from '../SkillManager'
import SkillCell from './SkillCell'
import SkillListItem from './SkillListItemUI'
import { inSeconds, learnedAtText, priceOf, requirementOf, type Talent, talentsOf } from './skillDetails'

class TalentRow extends Row<Talent> {
  readonly icon = this.sprite('icon')
  readonly txtDesc = this.label('txtDesc')
  readonly txtStatus = this.label('txtStatus')

  show({ text, from, isActive, icon }: Talent): void {
    void this.icon.load(SkillManager.getSkillIcon(icon, 'big'))
    this.icon.gray = !isActive
    this.txtDesc.text = text
    this.txtStatus.text = isActive ? '已激活' : `${from}级激活`
    this.txtStatus.color = isActive ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }
}

/** The page with all skills of the player's job, and the effects of the selected one now and at its next level. */
export default class SkillView extends UIBase {
  readonly listSkill = this.part('listSkill', ListComp<ListedSkill>)
  readonly cell = this.part('details/cell', SkillCell)
  readonly txtName = this.label('details/txtName')
  readonly txtLv = this.label('details/txtLv')
  readonly imgNoLearn = this.child('details/imgNoLearn')
  readonly nodeMax = this.child('details/nodeMax')
  readonly nodeCur = this.child('details/scroll/nodeCur')
  readonly nodeNext = this.child('details/scroll/nodeNext')
  readonly talents = this.list('details/scroll/nodeTalent', TalentRow)
  readonly txtNeed = this.rich('details/txtNeed', parameter => CmdUtils.doCmd(JSON.parse(parameter)))
  readonly btnRead = this.button('details/btnRead', () => this.#read())
  /** The id of the skill book that the selected skill needs for its next level. */
  #book = ''

  override onLoad(): void {
    super.onLoad()
    this.listSkill.renderCallback = (item, _index, skill) => item.getComponent(SkillListItem)?.init(skill)
    this.listSkill.selectedCallBack = (_item, _index, _before, skill) => {
      if (skill) this.#showDetails(skill)
    }
    const events = EventProxy.create(this.node)
    for (const change of ['SKILL_EXP_CHANGE', 'SKILL_CHANGE', 'SKILL_LVUP', 'ITEM_CHANGE'] as const)
      events.addEvent(EventType[change], () => this.#fill())
  }

  override refresh(): void {
    this.#fill(0)
  }
  override draw(): void {
    this.#fill()
  }
  #fill(selected = this.listSkill.selectedId): void {
    this.listSkill.setData(SkillManager.getAllLearnSkill())
    this.listSkill.select(selected)
  }

  #showDetails(skill: ListedSkill): void {
    const { lv, exp, model } = skill
    const isLearned = lv >= 0
    const isHighest = isLearned && lv >= model.maxLv
    this.cell.init(skill)
    this.txtName.text = model.name
    this.txtLv.text = isLearned ? `${lv}级` : ''
    this.imgNoLearn.active = !isLearned
    this.nodeMax.active = isHighest
    this.#showLevel(this.nodeCur, isLearned ? model : undefined)
    const next = isHighest ? undefined : SkillManager.getSkillCfgByLv(model.id, Math.max(0, lv) + 1)
    this.#showLevel(this.nodeNext, next)
    this.talents.data = talentsOf(lv, model)
    this.talents.node.active = this.talents.data.length > 0
    this.txtNeed.text = requirementOf(skill) || learnedAtText(skill)

    const { practice, item = '' } = priceOf(model)
    this.#book = isLearned && !isHighest && exp >= practice ? item : ''
    this.btnRead.node.active = this.#book !== ''
    this.btnRead.text = getAllItemCountById(this.#book) ? '研读' : '获取'
  }

  #showLevel(block: SkillView['nodeCur'], level: SkillRow | undefined): void {
    block.active = level !== undefined
    if (!level) return
    for (const [part, text] of [
      ['txtCd', inSeconds(level.cd)],
      ['txtDesc', level.desc],
    ] as const) {
      const node = block.find(part)
      if (node) widget(node, Label).text = text
    }
  }

  #read(): void {
    if (getAllItemCountById(this.#book)) useItemById(this.#book)
    else PopManager.openHelp(this.#book)
  }
}
