// The possible targets around the player, for the lists from which he selects one.
import { ATT } from '../../config/ATT'
import { PK_RELATION } from '../../config/enums'
import { GameAPI } from '../../core/GameAPI'
import type { Critter } from '../../world/figures/Critter'
import { CritterType } from '../../world/figures/CritterConst'
import { CritterManager } from '../../world/figures/CritterManager'
import { BATTLE_MAP } from '../../world/map/mapIds'
import { SelfControl } from '../auto/SelfControl'
import { SkillControl } from '../skills/SkillControl'

// indices of the tabs
export const PLAYERS = 0
export const MONSTERS = 1

/** Whether a figure belongs to the list of a tab. */
export const isOfTab = ({ type }: Critter, tab: number): boolean => {
  const isMonster = type === CritterType.MONSTER
  if (!isMonster && type !== CritterType.PLAYER) return false
  // in the arena players and monsters are in the same list
  if (GameAPI.curMapId === BATTLE_MAP) return tab === PLAYERS
  return isMonster === (tab === MONSTERS)
}

/** Whether a figure is a living and visible enemy. */
export function canBeSelected(critter: Critter): boolean {
  const attributes = critter.getData()
  return (
    !critter.isDead() &&
    attributes.getNumber(ATT.net_hp) > 0 &&
    attributes.getNumber(ATT.attr_yinshen) === 0 &&
    !attributes.getBoolen(ATT.net_not_selected) &&
    attributes.getNumber(ATT.net_pk_relation) === PK_RELATION.ENEMY
  )
}

export const findCritter = (id: string): Critter | null => CritterManager.instance.getCritter(id)
/** The ids of the possible targets nearby for a tab. */
export const idsOf = (tab: number): string[] =>
  CritterManager.instance
    .getNearCritters(critter => isOfTab(critter, tab) && canBeSelected(critter))
    .map(({ id }) => id)

/** The tab that a list opens with: the one of the current target, or the one that has targets. */
export function firstTab(): number {
  const target = GameAPI.me.targetId
  const targetFigure = target && SkillControl.checkCanAttack(target) ? findCritter(target) : null
  if (targetFigure) return targetFigure.type === CritterType.MONSTER ? MONSTERS : PLAYERS
  return !idsOf(PLAYERS).length && idsOf(MONSTERS).length ? MONSTERS : PLAYERS
}

/**
 * Selects a figure as the target, and starts an automatic fight if it is a monster. Returns false if it is gone or
 * dead.
 */
export function attack(id: string): boolean {
  const critter = findCritter(id)
  if (!critter || critter.isDead() || critter.getData().getNumber(ATT.net_hp) <= 0) return false
  const control = SelfControl.getInstance()
  control.stopAutoMove()
  control.doCritterClick(critter)
  if (critter.type === CritterType.MONSTER) control.startAutoFight({ isAsked: true })
  return true
}
