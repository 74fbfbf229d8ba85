// What is open to a player: maps, by their rules for entering, and the systems of the game.
import { findRow, table } from '../../content/tables'
import { ATT } from '../../src/config/ATT'
import { meetsRule, type Standing } from '../../src/hud/systems/openRules'
import { MembershipType } from '../../src/shop/vip/rights'
import { ticketsOf } from '../base/fights/mapTickets'
import { attributeOf } from '../base/growth/attributes'
import { guildOf } from '../base/people/guilds'
import { Refusal } from '../base/Refusal'
import type { Place } from '../base/Role'
import { membershipLevel, membershipLevelBy } from '../base/rights'
import { runOf } from '../base/schedule'
import { openDay } from './calendar'
import { needAdmission } from './door'
import type { Player } from './Player'

declare module '../feature' {
  interface Feature {
    /** Whether the player can make an investment, or has one that pays back. */
    mayInvest?(player: Player): boolean
  }
}

/** The values that the rules of `MapPublicCfg` compare; a rule that isn't listed has the value 0. */
const measures: Partial<Record<string, (player: Player) => number>> = {
  checkLv: player => player.role.lv,
  checkVipLv: player => membershipLevel(player, MembershipType.VIP),
  checkHunHuan: player => membershipLevel(player, MembershipType.SOUL_RING),
  checkFamilyLv: player => guildOf(player.game, player.id)?.lv ?? 0,
  checkKaiFuDay: player => openDay(player.game),
  checkZhuanShengLv: player => attributeOf(player, ATT.net_zslevel),
  checkYuanShenLevel: player => attributeOf(player, ATT.net_yuanshen_lv),
  checkFengHaoLv: player => attributeOf(player, ATT.net_fenghao_lv),
}

/** Whether a player meets the rules in the map's row of `MapPublicCfg`: all, or any one if the row says so. */
export function meetsMapRules(player: Player, map: string): boolean {
  const { mapIntoRules = [], mapIntoRulesPars = [], andOr } = findRow('MapPublicCfg', map) ?? {}
  const passed = (rule: string, i: number) => {
    const wanted = Number(mapIntoRulesPars[i]) || 0
    if (rule === 'checkActivityOpen') return runOf(player.game, String(mapIntoRulesPars[i])) !== undefined
    if (rule === 'checkMenPiao') return ticketsOf(player).includes(wanted)
    return (measures[rule]?.(player) ?? 0) >= wanted
  }
  return !mapIntoRules.length || (andOr === 1 ? mapIntoRules.some(passed) : mapIntoRules.every(passed))
}

/** Rules that a player can do something about, so he is shown which one he fails. */
const explainedRules = ['checkMenPiao', 'checkHunHuan', 'checkFamilyLv']

/** Refuses a player who doesn't meet these rules, and says what he lacks: a level, a ticket, a ring or a guild. */
export function needMapRules(player: Player, map: string): void {
  if (meetsMapRules(player, map)) return
  const { mapIntoRules = [], mapIntoRulesPars = [], text1 = '' } = findRow('MapPublicCfg', map) ?? {}
  const level = Number(mapIntoRulesPars[mapIntoRules.indexOf('checkLv')] ?? 0)
  if (player.lv < level) throw new Refusal('e_level_need', level)
  throw mapIntoRules.some(rule => explainedRules.includes(rule))
    ? new Refusal('e_map_rule', text1)
    : new Refusal('e_map')
}

/** Refuses to take a player out of a map that transfers don't leave. */
export function needFlyOut({ place }: Player): void {
  if (findRow('MapCfg', place.map)?.canFlyOut === 0) throw new Refusal('e_map_fly')
}

/** Where a player arrives who accepts a call to a place. Refuses if he can't leave his map or enter that one. */
export function placeToFollow(player: Player, to: Place): Place {
  if (player.isDead) throw new Refusal('e_dead')
  if (player.isAbroad) throw new Refusal('e_map')
  needMapRules(player, to.map)
  needFlyOut(player)
  return needAdmission(player, to)
}

/** Whether a system of the game is open to a player; `id` is its row of `SysOpenCfg`. */
export function isOpen(player: Player, id: string): boolean {
  const system = findRow('SysOpenCfg', id)
  return system !== undefined && meetsRule(system, standingOf(player))
}
/** The ids of all systems that are open to a player. */
export const allOpenTo = (standing: Standing): string[] =>
  table('SysOpenCfg').flatMap(system => (meetsRule(system, standing) ? system.id : []))
/** Refuses a request for a system that isn't open to the player yet. */
export function needSystem(player: Player, id: string): void {
  if (!isOpen(player, id)) throw new Refusal('e_sysopen')
}

/** The player's values that decide which systems and activities are open. */
export const standingOf = (player: Player): Standing => ({
  level: player.lv,
  openedLevel: player.role.openedLevel ?? player.lv,
  day: openDay(player.game),
  gm: player.gm,
  value: att => attributeOf(player, att) || membershipLevelBy(player, att),
  hasFinished: task => player.role.doneTasks?.includes(task) ?? false,
  holds: task => player.role.tasks?.[task] !== undefined,
  feishengLv: player.role.ascension ?? 0,
  verediLv: player.role.land ?? 0,
  // 0 is the state of a pack that can still be bought
  isOfferedWeapons: () => Object.values(player.role.weaponPacks ?? {}).some(({ is }) => is === 0),
  mayInvest: () => player.game.features.withPart('mayInvest').some(feature => feature.mayInvest?.(player)),
})
