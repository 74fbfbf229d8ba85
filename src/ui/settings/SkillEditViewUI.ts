import type { SkillRow } from '../../combat/tables'
import { EVERY_JOB, JOB, MsgType } from '../../config/enums'
import { ArrayUtils } from '../../core/ArrayUtils'
import { GameAPI } from '../../core/GameAPI'
import { rows } from '../../core/rowQueries'
import type { EditBox } from '../../engine/page/EditBox'
import { skillControl } from '../../needs/skillControl'
import { skillManager } from '../../needs/skillManager'
import { MsgManager } from '../notices/MsgManager'
import { UIBase } from '../panels/UIBase'
import { sendCommand } from '../tools/gmCommands'
import { ListComp } from '../widgets/ListComp'
import SkillEditItem from './SkillEditItemUI'

/** The value of `vocation` for skills of monsters. */
const MONSTERS = 9
/** The values of `vocation` whose skills can be tried with every job. The skills of warriors are among them. */
const FOR_ALL = [undefined, JOB.ZHANSHI, EVERY_JOB, MONSTERS]
/** The GM command that ends all cooldowns. */
const CLEAR_COOLDOWNS = 'gmexp;-31'
/** The buttons by their numbers. */
const COOLDOWN_BUTTON = 1
const APPLY_BUTTON = 2
const ATTACK_BUTTON = 3
/** The numbers of the three input boxes for effects. */
const EFFECT_NUMBERS = [1, 2, 3]

type Effects = SkillRow['selfEffect'] & {}

const numbersIn = (box: EditBox): number[] =>
  box.text ? ArrayUtils.stringArr2Number(box.text.split(',')) : []

/** A developers' page to edit the actions and effects of skills. */
export default class SkillEditView extends UIBase {
  readonly skillList = this.part('skillList', ListComp<SkillRow>)
  readonly txtAction = this.edit('txtAction')
  readonly txtSelfEffects = EFFECT_NUMBERS.map(place => this.edit(`txtSelfEffect${place}`))
  readonly txtHitEffects = EFFECT_NUMBERS.map(place => this.edit(`txtHitEffect${place}`))
  readonly btnCd = this.button('btnCd', () => this.onClickbtn(COOLDOWN_BUTTON))
  readonly btnApply = this.button('btnApply', () => this.onClickbtn(APPLY_BUTTON))
  readonly btnAttack = this.button('btnAttack', () => this.onClickbtn(ATTACK_BUTTON))
  /** The selected row. */
  currData: SkillRow | null = null

  override onLoad(): void {
    super.onLoad()
    this.skillList.renderCallback = (item, _index, row) => item.getComponent(SkillEditItem)?.init(row)
    this.skillList.selectedCallBack = (_item, _index, _before, row) => this.#show(row)
    this.refreshSkillView()
  }

  /** Lists the skills. One level of each is enough, because they look the same. */
  refreshSkillView(): void {
    const first = new Map<number, SkillRow>()
    for (const row of rows('SkillCfg')) {
      const { id, vocation } = row
      const isOffered = vocation === GameAPI.me.job || FOR_ALL.includes(vocation)
      if (isOffered && !first.has(id)) first.set(id, row)
    }
    this.skillList.setData([...first.values()])
    this.skillList.selectedId = 0
  }

  #show(row: SkillRow | undefined): void {
    this.currData = row ?? null
    this.txtAction.text = String(row?.action ?? '')
    for (const [i, box] of this.txtSelfEffects.entries()) box.text = String(row?.selfEffect?.[i] ?? '')
    for (const [i, box] of this.txtHitEffects.entries()) box.text = String(row?.hitEffect?.[i] ?? '')
  }

  /** Ends all cooldowns, applies the changes, or makes the skill the default attack. */
  onClickbtn(button: number): void {
    if (button === COOLDOWN_BUTTON) sendCommand(CLEAR_COOLDOWNS)
    else if (button === APPLY_BUTTON) this.#apply()
    else if (this.currData) skillControl.setPublicSkill(this.currData.id)
  }

  /** Writes the changes to the table, and to the skill if the player has learned it. */
  #apply(): void {
    const row = this.currData
    if (!row) return
    const changed = {
      action: numbersIn(this.txtAction) as unknown as NonNullable<SkillRow['action']>,
      selfEffect: this.txtSelfEffects.map(numbersIn) as Effects,
      hitEffect: this.txtHitEffects.map(numbersIn) as Effects,
    }
    Object.assign(row, changed)
    const learned = skillManager.getSkill(row.id)
    if (learned) Object.assign(learned.model, changed)
    else MsgManager.showMsg(`技能尚未学会，参数修改的为${row.lv}级`, MsgType.MOUSE_POS)
  }
}
