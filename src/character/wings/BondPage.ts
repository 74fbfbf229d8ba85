import './bonds.css'
import { SkillManager } from '../../combat/skills/SkillManager'
import { DataManager } from '../../config/DataManager'
import { COLOR_CONST } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import GrowthBox, { type Growth } from '../../cultivation/growth/GrowthBox'
import { SkillLine } from '../../cultivation/growth/SkillLine'
import { Row } from '../../engine/page/View'
import { ComponentBase, UIBase } from '../../ui/panels/UIBase'
import { canRaise } from './rules'
import type { BondRow, BondSkillRow } from './tables'
import type { WornTrack } from './tracks'
import { bondKey, WingAndFaBaoManager as manager, owns } from './WingAndFaBaoManager'

/** The stars of each member of a bond. */
const STARS = 5
const MEMBERS = [0, 1, 2]

interface Bond {
  /** The row of its first member, which also has the name and the picture of the bond. */
  row: BondRow
  isDue: boolean
}
class BondListRow extends Row<Bond> {
  readonly imgHead = this.sprite('imgHead')
  readonly txtName = this.label('txtName')

  show({ row, isDue }: Bond): void {
    void this.imgHead.load(SkillManager.getSkillIcon(row.nameicon, 'big'))
    this.txtName.text = row.bond
    this.mark('news', isDue)
  }
}

interface BondSkill extends BondSkillRow {
  /** All members have the stars that it needs. */
  works: boolean
}
class SkillRow extends SkillLine<BondSkill> {
  readonly need = this.label('need')

  override show(skill: BondSkill): void {
    super.show(skill)
    const { star, works } = skill
    const condition = star ? `皆达${star}星` : '皆激活'
    this.need.text = works ? '已生效' : condition
    this.need.color = works ? COLOR_CONST.GREEN : COLOR_CONST.GRAY
  }
}

/** One of the three members of a bond. `level` is -1 if it isn't unlocked. */
class MemberCard extends ComponentBase {
  readonly img = this.sprite('img')
  readonly name = this.label('name')
  readonly state = this.label('state')

  show(
    row: BondRow | undefined,
    { level, isDue, isChosen }: { level: number; isDue: boolean; isChosen: boolean },
  ): void {
    void this.img.load(SkillManager.getSkillIcon(row?.imgicon ?? '', 'big'))
    this.img.gray = level < 0
    this.name.text = row?.name ?? ''
    this.state.text = level < 0 ? '未激活' : `${level}星`
    this.state.color = level < 0 ? COLOR_CONST.GRAY : COLOR_CONST.GREEN
    this.mark('news', isDue)
    this.mark('on', isChosen)
  }
}

/**
 * The page of the bonds (羁绊) between three wings or three fabao: each member gives attributes, all together a skill.
 */
export abstract class BondPage extends UIBase {
  protected abstract readonly track: WornTrack
  protected abstract askAwaken(bond: number, member: number): void
  protected abstract askRaise(bond: number, member: number): void

  readonly listSkin = this.list('body/listSkin', BondListRow)
  readonly members = MEMBERS.map(i => this.part(`body/wingitem${i + 1}`, MemberCard))
  /** The mark of a bond whose members aren't all unlocked (未激活). */
  readonly img_wjh = this.child('body/img_wjh')
  readonly listSkill = this.list('body/listSkill', SkillRow)
  readonly box = this.part('body/box', GrowthBox)
  /** The indices of the chosen bond and of its chosen member. */
  bond = 0
  member = 0

  override onLoad(): void {
    super.onLoad()
    this.listSkin.selectedCallBack = (_row, index) => {
      this.bond = index
      this.#drawBond()
    }
    for (const [i, { node }] of this.members.entries())
      this.addClickEvent(node, () => {
        this.member = i
        this.#drawBond()
      })
    this.box.onStep = () => {
      if (this.#levelOf(this.member) < 0) this.askAwaken(this.bond, this.member)
      else this.askRaise(this.bond, this.member)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(this.track.events.bond, () => {
      this.box.flash()
      this.draw()
    })
    events.addEvent(EventType.ITEM_CHANGE, () => this.draw())
  }

  #levelOf(member: number): number {
    return GameAPI.me[this.track.at.bonds][bondKey(this.bond, member)] ?? -1
  }
  #row(member: number, level: number): BondRow | undefined {
    return DataManager.getData(this.track.bonds, `${this.bond}_${member}_${level}`)
  }

  override draw(): void {
    this.listSkin.data = manager.getCfgToType(this.track.bonds).map(row => ({
      row,
      isDue: MEMBERS.some(member => canRaise(this.track, row.type, member)),
    }))
    this.listSkin.selectedId = this.bond
    this.#drawBond()
  }

  #drawBond(): void {
    const levels = MEMBERS.map(member => this.#levelOf(member))
    for (const [i, card] of this.members.entries())
      card.show(this.#row(i, 0), {
        level: levels[i] ?? -1,
        isDue: canRaise(this.track, this.bond, i),
        isChosen: i === this.member,
      })
    const lowest = Math.min(...levels)
    this.img_wjh.active = lowest < 0
    this.listSkill.data = manager
      .getCfgByType(this.track.bondSkills, this.bond)
      .map(skill => ({ ...skill, works: lowest >= skill.star }))
    this.#drawMember(levels[this.member] ?? -1)
  }

  /** The missing condition for unlocking a member: a tier, or a skin from the page before this one. */
  #missing({ lvlimit, skinlimit }: BondRow): NonNullable<Growth['needs']> {
    const { at, skins } = this.track
    const tier = GameAPI.me[at.tier]
    if (lvlimit) return tier < lvlimit ? [['需要阶数', tier, lvlimit]] : []
    const skin = DataManager.getData(skins, String(skinlimit))
    return skin && !owns(this.track, skin.id) ? [[`先在“幻化”中激活${skin.name}`, 0, 1]] : []
  }

  #drawMember(level: number): void {
    const row = this.#row(this.member, Math.max(0, level))
    if (!row) return
    const gives = [row.magic, row.magicPars] as const
    if (level < 0) {
      // unlocking costs nothing, but has a condition
      this.box.showOnce({ gives, cost: [], needs: this.#missing(row), isOwned: false })
      return
    }
    const next = this.#row(this.member, level + 1)
    this.box.show({
      name: row.name,
      level: '',
      stars: level,
      starCount: STARS,
      now: gives,
      next: next && [next.magic, next.magicPars],
      costs: row.needItem ?? [],
      step: '升级',
    })
  }
}
