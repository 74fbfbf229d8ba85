// Whom the player can attack around it, for the lists from which a target is chosen by hand.
import { ATT } from '../../config/ATT'
import { PK_RELATION } from '../../config/enums'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { UIBase } from '../../ui/panels/UIBase'
import { ListComp } from '../../ui/widgets/ListComp'
import { TabComp } from '../../ui/widgets/TabComp'
import type { Critter } from '../../world/figures/Critter'
import { CritterType } from '../../world/figures/CritterConst'
import type { CritterData } from '../../world/figures/CritterData'
import { CritterManager } from '../../world/figures/CritterManager'
import { BATTLE_MAP } from '../../world/map/mapIds'
import { SelfControl } from '../auto/SelfControl'
import { SkillControl } from '../skills/SkillControl'
import type { TargetRow } from './TargetRow'

export const PLAYERS = 0
export const MONSTERS = 1

const isOfTab = ({ type }: Critter, tab: number): boolean => {
  const isMonster = type === CritterType.MONSTER
  if (!isMonster && type !== CritterType.PLAYER) return false
  // in the arena everything that fights stands in one list
  if (GameAPI.curMapId === BATTLE_MAP) return tab === PLAYERS
  return isMonster === (tab === MONSTERS)
}

export function canBeChosen(critter: Critter): boolean {
  const bag = critter.getData()
  return (
    !critter.isDead() &&
    bag.getNumber(ATT.net_hp) > 0 &&
    bag.getNumber(ATT.attr_yinshen) === 0 &&
    !bag.getBoolen(ATT.net_not_selected) &&
    bag.getNumber(ATT.net_pk_relation) === PK_RELATION.ENEMY
  )
}

const find = (id: string): Critter | null => CritterManager.instance.getCritter(id)
const idsOf = (tab: number): string[] =>
  CritterManager.instance
    .getNearCritters(critter => isOfTab(critter, tab) && canBeChosen(critter))
    .map(({ id }) => id)

/** A list of those whom one can attack, players or monsters, of whichever layout. */
export abstract class NearTargets extends UIBase {
  readonly listComp = this.part('listComp', ListComp<string>)
  readonly tab = this.part('tab', TabComp)
  readonly txt_tips = this.label('txt_tips')
  tabIndex = PLAYERS
  enemyListData: string[] = []

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.onTab(index)
    this.listComp.renderCallback = (row, _index, id) => {
      const critter = find(id)
      if (critter) (row.getComponent('TargetListItem') as TargetRow | null)?.init(critter)
    }
    this.listComp.selectedCallBack = (_row, _index, _before, id) => {
      if (id !== undefined) this.#choose(id)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ADD_ENEMY, bag =>
      this.#add(String((bag as CritterData).getValue(ATT.net_chrId))),
    )
    events.addEvent(EventType.CRITTER_RELIVE, id => this.#add(id))
    for (const gone of [EventType.REMOVE_ENEMY, EventType.CRITTER_DEAD] as const)
      events.addEvent(gone, () => this.enemyListData.length && this.refreshIfShown())
    events.addEvent(EventType.PK_RELATION_CHANGE, () => this.tabIndex !== MONSTERS && this.refreshIfShown())
    events.addEvent(EventType.MAP_WILL_CHANGE, (map, last) => {
      if (!this.node.running) return
      if (map !== last) this.node.active = false
      else this.#fill([])
    })
    events.addEvent(EventType.CHANGE_TARGET, () => this.refreshIfShown())
  }

  /** Begins with the kind of the current target, or with whoever is there. */
  override onEnable(): void {
    const target = GameAPI.selfData?.targetId
    const chosen = target && SkillControl.checkCanAttack(target) ? find(target) : null
    const hasOnlyMonsters = !idsOf(PLAYERS).length && idsOf(MONSTERS).length > 0
    const isMonster = chosen ? chosen.type === CritterType.MONSTER : hasOnlyMonsters
    this.tab.open(isMonster ? MONSTERS : PLAYERS)
  }
  override onDisable(): void {
    this.#fill([])
  }

  protected onTab(index: number): void {
    this.tabIndex = index
    this.refresh()
  }

  override refresh(): void {
    this.#fill(idsOf(this.tabIndex))
  }
  protected refreshIfShown(): void {
    if (this.node.running) this.refresh()
  }

  #fill(ids: string[]): void {
    this.enemyListData = ids
    this.listComp.setData(ids)
    this.txt_tips.node.active = ids.length === 0
    this.txt_tips.text = this.tabIndex === MONSTERS ? '无可攻击怪物' : '无可攻击玩家'
  }

  /** Whoever comes into sight stands at the end, so that nobody moves under the finger. */
  #add(id: string): void {
    const critter = this.node.running ? find(id) : null
    if (!critter || this.enemyListData.includes(id)) return
    if (isOfTab(critter, this.tabIndex) && canBeChosen(critter)) this.#fill([...this.enemyListData, id])
  }

  #choose(id: string): void {
    // the same one may be chosen again
    this.listComp.selectedId = -1
    const critter = find(id)
    if (!critter || critter.isDead() || critter.getData().getNumber(ATT.net_hp) <= 0) {
      this.refresh()
      return
    }
    const control = SelfControl.getInstance()
    control.stopAutoMove()
    control.doCritterClick(critter)
    if (critter.type === CritterType.MONSTER) control.startAutoFight(true)
    this.listComp.updateAll()
  }
}
