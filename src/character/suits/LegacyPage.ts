import { ofJob } from '../../core/ofJob'
import { rows } from '../../core/rowQueries'
import './LegacyPage.css'
import { SkillManager } from '../../combat/skills/SkillManager'
import { Magic_Attack_IDS } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST, LEVLE_FORMAT } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { HtmlUtils } from '../../core/HtmlUtils'
import { mark } from '../../engine/page/PageSkin'
import type { OldSuitRow } from '../../items/sets/tables'
import type { ItemIndex } from '../../items/things/ItemConst'
import { getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import AttrUpIconComp from '../../ui/costs/AttrUpIconComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/tipsViews'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import SetSlot from './SetSlot'

/** What differs between divine and demonic weapons. */
export interface Legacy {
  container: ItemIndex
  table: 'OldShenBingSuitCfg' | 'OldMoBingSuitCfg'
  /** The field of the player's record with the weapons' kills and the attributes gained by them. */
  record: 'shenBingSuitInfos' | 'moBingSuitInfos'
  refreshed: typeof EventType.OLD_SHENBING_REFRESH | typeof EventType.OLD_MOBING_REFRESH
  /** The stage that all four parts of a weapon have reached, null before the first, and the next one. */
  stagesOf(type: number): [now: OldSuitRow | null, next: OldSuitRow | undefined]
  /** The ids of a weapon's four parts at the highest stage of which the player wears any part. */
  furthest(type: number): readonly string[] | undefined
}

/** The numbers of the weapons in the tables, and those of a weapon's parts. */
const TYPES = [1, 2, 3, 4]
const PARTS = [0, 1, 2, 3]
/** An attack attribute with a value for each profession. */
const ANY_ATTACK = 'publicAttackValue'

/** A page of four legacy weapons, each made of four parts. Complete ones gain attributes with each defeated enemy. */
export abstract class LegacyPage extends UIPanel {
  protected abstract readonly legacy: Legacy

  readonly types = TYPES.map(type => ({
    type,
    node: this.child(`body/tabLeft/Toggle${type}`),
    imgTxt: this.label(`body/tabLeft/Toggle${type}/imgTxt`),
  }))
  readonly imgTitle = this.label('body/imgTitle')
  readonly imgWeapon = this.sprite('body/imgWeapon')
  readonly txtLevel = this.digits('body/txtLevel')
  readonly txtNames = this.rich('body/txtNames')
  readonly effectCur = this.part('body/effectCur', EffectUIComp)
  readonly attrComp = this.part('body/attrComp', AttrUpIconComp)
  readonly attrTunShi = this.part('body/attrTunShi', AttrUpIconComp)
  readonly curProTxt = this.label('body/curProTxt')
  readonly proTxt = this.label('body/proTxt')
  readonly cells = PARTS.map(part => this.part(`body/cell${part}`, SetSlot))
  readonly skills = ['body/left', 'body/right'].map(side => ({
    node: this.child(side),
    tips: this.part(side, TipsComp),
    imgSkill: this.sprite(`${side}/imgSkill`),
    txtName: this.label(`${side}/txtName`),
    txtSkill: this.label(`${side}/txtSkill`),
    txtSkillLv: this.label(`${side}/txtSkillLv`),
  }))
  /** The chosen weapon, one of `TYPES`. */
  selected = 1

  override onLoad(): void {
    super.onLoad()
    for (const { type, node } of this.types) this.addClickEvent(node, () => this.choose(type))
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.WEIDUI_CHANGE, changed => {
      if (this.node.running && changed.includes(this.legacy.container)) this.draw()
    })
    events.addEvent(this.legacy.refreshed, () => this.node.running && this.showKills())
  }

  /** Redraws without changing the chosen weapon. */
  override draw(): void {
    for (const { type, node, imgTxt } of this.types) {
      const [now, next] = this.legacy.stagesOf(type)
      imgTxt.text = (now ?? next)?.name ?? ''
      mark(node, 'idle', !now)
    }
    this.choose(this.selected)
  }

  choose(type: number): void {
    this.selected = type
    for (const tab of this.types) mark(tab.node, 'selected', tab.type === type)
    const [now, next] = this.legacy.stagesOf(type)
    // an incomplete weapon is shown in grey, with what its first stage would give
    const shown = now ?? next
    if (!shown) return
    this.imgTitle.text = shown.name ?? ''
    this.imgWeapon.frame = `prize/${shown.icon}`
    this.imgWeapon.gray = !now
    this.txtLevel.text = `${now?.equipLevel ?? 0}${LEVLE_FORMAT.JIE}`
    if (shown.suitEffect) this.effectCur.play(shown.suitEffect)
    const gains = [shown.clientmagic ?? null, shown.clientmagicPars ?? null] as const
    if (now && next) this.attrComp.init(...gains, next.clientmagic, next.clientmagicPars ?? null)
    else this.attrComp.init(...gains)
    this.#showParts(shown)
    this.#showSkills(shown, !!now)
    this.showKills()
  }

  #showParts({ position, name = '' }: OldSuitRow): void {
    const furthest = this.legacy.furthest(this.selected) ?? []
    const worn = position.map((slot, i): Item | undefined => {
      // the name of a piece is "tier·weapon and part": the slot shows only the part
      const part = getItemName(furthest[i] ?? '')
        .split('·')
        .at(-1)
        ?.replace(name, '')
      return this.cells[i]?.show([this.legacy.container, Number(slot)], part ?? '')
    })
    this.txtNames.text = furthest
      .map((id, i) =>
        HtmlUtils.setColor(getItemName(id), worn[i]?.id === id ? COLOR_CONST.GREEN : COLOR_CONST.GRAY),
      )
      // two names on each line
      .map((text, i) => text + (i % 2 ? '<br/>' : '　'))
      .join('')
  }

  #showSkills({ skill = [], skillDesc = [], equipLevel }: OldSuitRow, isWhole: boolean): void {
    for (const [i, cell] of this.skills.entries()) {
      const [id, neededStage] = skill[i] ?? ['', 0]
      const row = DataManager.getData('FakeSkillCfg', id)
      cell.node.active = row !== undefined
      if (!row) continue
      const isActive = isWhole && equipLevel >= Number(neededStage)
      cell.txtName.text = row.name
      cell.txtSkillLv.text = `Lv${row.lv ?? 1}`
      cell.imgSkill.gray = !isActive
      cell.txtSkill.text = isActive ? (skillDesc[i] ?? '') : `全套${neededStage}阶激活`
      cell.txtSkill.color = isActive ? COLOR_CONST.GREEN : ''
      this.loadRemoteImg(SkillManager.getSkillIcon(row.icon ?? id, 'big'), cell.imgSkill)
      const content = `${row.name}<br/>${row.desc}`
      cell.tips.setData({ content, forceShow: true }, TIPS_TYPE.NORMAL_TIPS)
    }
  }

  /** Shows the weapon's kills and the attributes gained by them. Before the first kill it shows what can be gained. */
  protected showKills(): void {
    const [now, next] = this.legacy.stagesOf(this.selected)
    const shown = now ?? next
    if (!shown) return
    const entry = GameAPI.me[this.legacy.record].find(({ suitType }) => suitType === this.selected)
    const gained = entry?.magics.map(({ attribute, amount }) => ownAttack(attribute, amount)) ?? []
    if (gained.length)
      this.attrTunShi.init(
        gained.map(([id]) => id),
        gained.map(([, value]) => value),
      )
    else this.attrTunShi.init(shown.clientTunshimagic ?? null, shown.clientTunshimagicPars ?? null)
    // each stage allows some more kills
    const allowedKills = rows(this.legacy.table)
      .filter(({ type, equipLevel }) => type === shown.type && equipLevel <= shown.equipLevel)
      .reduce((sum, { count = 0 }) => sum + count, 0)
    const kills = entry?.killMonsterCount ?? 0
    this.curProTxt.text = `击杀${shown.desc ?? ''}`
    this.proTxt.text = `${kills}/${allowedKills}`
    this.proTxt.color = kills >= allowedKills ? COLOR_CONST.GREEN : COLOR_CONST.RED
  }
}

/** The value of an attribute for the player. A common attack has a value for each profession. */
function ownAttack(id: string, text: string): [id: string, value: string[]] {
  if (id !== ANY_ATTACK) return [id, text.split(',')]
  const { job } = GameAPI.me
  return [Magic_Attack_IDS[job] ?? id, ofJob(text, job).split(',')]
}
