import { SkillManager } from '../../combat/skills/SkillManager'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MyUtils } from '../../core/MyUtils'
import { rows } from '../../core/rowQueries'
import GrowthBox, { STEP_FLASH, TIER_FLASH } from '../../cultivation/growth/GrowthBox'
import type { Gains } from '../../cultivation/growth/Track'
import { Row } from '../../engine/page/View'
import { RedPointManager } from '../../hud/redpoints/RedPointManager'
import { ItemIndex } from '../../items/things/ItemConst'
import { WornSlots } from '../../items/worn/WornSlots'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { checkXianQiRed, raiseStar } from './artifacts'
import { getXianQiCfgByType, nextXianQiCfg } from './queries'
import type { XianQiLevelRow, XianQiListRow } from './tables'

const { GREEN, GRAY } = COLOR_CONST
/** The stars of a stage. */
const STARS_PER_STAGE = 10

class KindRow extends Row<XianQiListRow> {
  readonly head = this.sprite('head')
  readonly name = this.label('name')
  readonly status = this.label('status')

  show({ type, name, imgicon }: XianQiListRow): void {
    const isAwake = (getXianQiCfgByType(type)?.star ?? 0) > 0
    this.head.frame = imgicon
    this.head.gray = !isAwake
    this.name.text = name
    this.status.text = isAwake ? '已激活' : '未激活'
    this.status.color = isAwake ? GREEN : GRAY
    RedPointManager.showOrHideRed(this.node, checkXianQiRed(type))
  }
}

const gainsOf = (row: XianQiLevelRow | undefined): Gains | undefined => row && [row.magic, row.magicPars]

/**
 * The window of immortal artifacts (仙器), which are awakened once and then raised by stars. The slots next to them are
 * for relics (圣物), which are worn.
 */
export default class XianQiPanel extends WornSlots {
  protected readonly slots = [0, 1, 2, 3].map(slot => [ItemIndex.xianQi, slot] as const)

  readonly kinds = this.list('kinds', KindRow)
  readonly picture = this.sprite('picture')
  readonly effect = this.part('effect', EffectUIComp)
  readonly imgSkill = this.sprite('skill/imgSkill')
  readonly skillTip = this.part('skill', TipsComp)
  readonly box = this.part('box', GrowthBox)

  override onLoad(): void {
    super.onLoad()
    this.kinds.selectedCallBack = (_row, _index, _before, kind) => this.#show(kind)
    this.box.onStep = () => this.kinds.selected && raiseStar(this.kinds.selected.type)
    EventProxy.create(this.node).addEvent(EventType.XIANQI_CHANG, () => this.#onRaised())
  }

  /** Opens with the artifact at an index of the list, given as a text or as `type`. */
  override refresh(params?: unknown): void {
    const index = typeof params === 'object' ? (params as { type?: unknown } | null)?.type : params
    this.kinds.data = rows('XianQiListCfg')
    if (index !== undefined) this.kinds.select(Number(index))
    super.refresh()
  }
  override draw(): void {
    this.kinds.updateAll()
    this.kinds.restoreSelection()
    super.draw()
  }

  #show(kind: XianQiListRow | undefined): void {
    if (!kind) return
    const { type, name, imgicon, effectId, fakeSkill } = kind
    const now = getXianQiCfgByType(type)
    const next = nextXianQiCfg(type)
    const star = now?.star ?? 0
    this.picture.frame = imgicon
    this.picture.gray = !star
    if (effectId !== this.effect.effectId || this.effect.isEnd()) this.effect.play(effectId)
    void this.imgSkill.load(
      SkillManager.getSkillIcon(DataManager.getData('FakeSkillCfg', fakeSkill)?.icon ?? fakeSkill, 'big'),
    )
    this.imgSkill.gray = !star
    this.skillTip.setData(fakeSkill, TIPS_TYPE.SPECIAL_SKILL_TIPS)
    this.box.show({
      name,
      level: MyUtils.getLevelFontTxt(star, LEVLE_FORMAT.JIE, LEVLE_FORMAT.XING),
      stars: star && (star % STARS_PER_STAGE || STARS_PER_STAGE),
      now: star ? gainsOf(now) : undefined,
      next: gainsOf(next),
      costs: now?.items ?? [],
      step: star ? '升级' : '激活',
    })
    RedPointManager.showOrHideRed(this.box.btn_up.node, checkXianQiRed(type))
  }

  #onRaised(): void {
    this.draw()
    const star = getXianQiCfgByType(this.kinds.selected?.type ?? 0)?.star ?? 0
    this.box.flash(star > STARS_PER_STAGE && star % STARS_PER_STAGE === 1 ? TIER_FLASH : STEP_FLASH)
  }
}
