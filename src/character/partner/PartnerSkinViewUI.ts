import '../../cultivation/growth/looks.css'
import { ProtoId } from '../../../protocol/ids'
import { SkillManager } from '../../combat/skills/SkillManager'
import { DataManager } from '../../config/DataManager'
import { LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { rows } from '../../core/rowQueries'
import GrowthBox from '../../cultivation/growth/GrowthBox'
import { LookRow } from '../../cultivation/growth/LookRow'
import LookStage from '../../cultivation/growth/LookStage'
import { UIBase } from '../../ui/panels/UIBase'
import { canRaiseSkin, skinLevel } from './partner'

/** The highest star of a skin. */
const STARS = 5

/** The page of the partner's skins (幻化), each with its own stars. */
export default class PartnerSkinView extends UIBase {
  readonly listSkin = this.list('body/listSkin', LookRow)
  readonly stage = this.part('body/stage', LookStage)
  readonly box = this.part('body/box', GrowthBox)
  readonly imgSkill = this.sprite('body/skillTip/imgSkill')
  readonly txtSkillDesc = this.label('body/skillTip/txtSkillDesc')
  /** The index of the chosen skin in the list. */
  curIndexSkin = 0

  override onLoad(): void {
    super.onLoad()
    this.listSkin.selectedCallBack = (_row, index) => {
      this.curIndexSkin = index
      this.#drawSkin()
    }
    this.box.onStep = () => NetAPI.sendMsg(ProtoId.C_732, { id: this.#skin })
    this.stage.onWear = () => NetAPI.sendMsg(ProtoId.C_733, { id: this.#skin })
    const events = EventProxy.create(this.node)
    for (const event of [EventType.PARTNER_CHANGE, EventType.ITEM_CHANGE])
      events.addEvent(event, () => this.draw())
    events.addEvent(EventType.PARTNER_UPGRADE, () => this.box.flash())
  }

  get #skin(): string {
    return rows('HuoBanSkinCfg')[this.curIndexSkin]?.id ?? ''
  }

  override draw(): void {
    this.listSkin.data = rows('HuoBanSkinCfg').map(({ id, name }) => ({
      name,
      item: DataManager.getData('HuoBanSkinLevelCfg', `${id}_0`)?.needItem?.[0]?.[0] ?? '',
      isOwned: skinLevel(id) > 0,
      isDue: canRaiseSkin(id),
    }))
    this.listSkin.selectedId = this.curIndexSkin
    this.#drawSkin()
  }

  #drawSkin(): void {
    const skin = DataManager.getData('HuoBanSkinCfg', this.#skin)
    if (!skin) return
    const level = skinLevel(skin.id)
    const row = DataManager.getData('HuoBanSkinLevelCfg', `${skin.id}_${level}`)
    const next = DataManager.getData('HuoBanSkinLevelCfg', `${skin.id}_${level + 1}`)
    if (!row) return
    this.stage.show({
      name: skin.name,
      beast: level < STARS ? skin.bigresWeapon : skin.maxLvRes,
      isWorn: level ? GameAPI.me.partnerSkinId === Number(skin.id) : undefined,
    })
    // a skin that isn't unlocked has no bonuses yet: the box names those of the first star
    const bonuses = row.skillShow ?? next?.skillShow
    this.box.show({
      name: bonuses?.map(([name, percent]) => `${name}+${percent}%`).join(' ') ?? skin.name,
      level: `${level}${LEVLE_FORMAT.XING}`,
      stars: level,
      starCount: STARS,
      keepsStars: true,
      now: level ? [row.magicAttr, row.magicAttrPars] : undefined,
      next: next && [next.magicAttr, next.magicAttrPars],
      costs: row.needItem ?? [],
      step: level ? '升级' : '激活',
    })
    void this.imgSkill.load(SkillManager.getSkillIcon(row.skillIcon, 'big'))
    this.imgSkill.gray = !level
    this.txtSkillDesc.text = row.skilldesc
  }
}
