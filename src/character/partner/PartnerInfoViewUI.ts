import '../../cultivation/growth/looks.css'
import { ProtoId } from '../../../protocol/ids'
import { SelfControl } from '../../combat/auto/SelfControl'
import { SkillManager } from '../../combat/skills/SkillManager'
import { ATT } from '../../config/ATT'
import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { Choice } from '../../core/net/Choice'
import { NetAPI } from '../../core/net/NetAPI'
import GrowthBox, { STEP_FLASH, TIER_FLASH } from '../../cultivation/growth/GrowthBox'
import LookStage from '../../cultivation/growth/LookStage'
import { ItemManager } from '../../items/things/ItemManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { ACTIVATION_ITEM } from './partnerItem'

const { JIE, XING } = LEVLE_FORMAT

/** The lit stars of a level, from 1 to 10: ten stars are still shown in the tier that they complete. */
const starsOf = (level: number): number => (level > 0 ? ((level - 1) % 10) + 1 : 0)

/** The page of the partner (伙伴): its level and attributes, its fighting mode, and its skill. */
export default class PartnerInfoView extends UIBase {
  readonly stage = this.part('stage', LookStage)
  readonly box = this.part('box', GrowthBox)
  readonly nodeStatus = this.child('nodeStatus')
  readonly txtHurt = this.label('nodeStatus/txtHurt')
  readonly active = this.toggle('nodeStatus/modes/active', () => this.#choose(true))
  readonly follow = this.toggle('nodeStatus/modes/follow', () => this.#choose(false))
  readonly skill = this.child('skill')
  readonly imgSkill = this.sprite('skill/imgSkill')
  readonly txtSkillDesc = this.label('skill/txtSkillDesc')
  /** Whether the partner attacks by itself. The request has no value: it switches between both modes. */
  readonly #isActive = new Choice(
    () => GameAPI.me.partnerAttackType !== 0,
    () => NetAPI.sendMsg(ProtoId.C_735),
  )

  override onLoad(): void {
    super.onLoad()
    this.box.onStep = () => this.#raise()
    const events = EventProxy.create(this.node)
    for (const change of [EventType.PARTNER_CHANGE, EventType.PARTNER_ACTIVE_STATUS_CHANGE])
      events.addEvent(change, () => this.draw())
    events.addEvent(EventType.PARTNER_CHANGE_ATTACK, () => this.#drawMode())
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (changes[ATT.huoban_heti_skill_lv]) this.#drawSkill()
    })
    events.addEvent(EventType.PARTNER_UPGRADE, () => {
      const { partnerId: level } = GameAPI.me
      // each tier begins with a first level: 11, 21 ..
      this.box.flash(level > 10 && level % 10 === 1 ? TIER_FLASH : STEP_FLASH)
    })
  }

  override draw(): void {
    const { partnerId: level } = GameAPI.me
    const row = DataManager.getData('HuoBanLevelCfg', level)
    const next = DataManager.getData('HuoBanLevelCfg', level + 1)
    if (!row) return
    const isCalled = SelfControl.getInstance().isPartnerActivate
    const tier = Math.max(1, Math.ceil(level / 10))
    this.stage.show({ name: row.name, beast: row.bigResId })
    const stepText = level ? '升级' : '激活'
    this.box.show({
      name: row.name,
      level: `${tier}${JIE}${starsOf(level)}${XING}`,
      stars: starsOf(level),
      now: level ? [row.magicAttr, row.magicAttrPars] : undefined,
      next: next && [next.magicAttr, next.magicAttrPars],
      costs: row.needItem ?? [],
      money: row.needMoney,
      step: isCalled ? '激活中' : stepText,
    })
    // another press would start the call again
    this.box.btn_up.interactable = !isCalled
    this.nodeStatus.active = level > 0
    this.txtHurt.text = `+${row.hbMaigicAttrPars[0] ?? 0}`
    this.#drawMode()
    this.#drawSkill()
  }

  #drawMode(): void {
    const isActive = GameAPI.me.partnerAttackType !== 0
    this.active.isChecked = isActive
    this.follow.isChecked = !isActive
  }
  #choose(isActive: boolean): void {
    // the pressed toggle has changed already, but both show the confirmed mode until the server answers
    this.#drawMode()
    this.#isActive.wanted = isActive
  }

  #drawSkill(): void {
    const level = GameAPI.numberOf(ATT.huoban_heti_skill_lv)
    const row = DataManager.getData('HuoBanHeTiCfg', level)
    this.skill.active = row !== undefined
    if (!row) return
    void this.imgSkill.load(SkillManager.getSkillIcon(row.skillIcon, 'big'))
    this.imgSkill.gray = level < 1
    this.txtSkillDesc.text = row.skilldesc
  }

  #raise(): void {
    const isFirst = !GameAPI.me.partnerId
    if (isFirst && ItemManager.getAllItemCountById(ACTIVATION_ITEM) > 0)
      UIManager.instance?.showPanel(PANEL_ID.OpenPartnerProgress)
    else NetAPI.sendMsg(ProtoId.C_731)
  }
}
