import { row } from '../../content/tables'
import type { Player } from './Player'

const DAY = 86_400_000

/** What the rules of `MapPublicCfg` measure. Whatever nobody can have yet is 0. */
const measures: Partial<Record<string, (player: Player) => number>> = {
  checkLv: player => player.role.lv,
  checkKaiFuDay: ({ game }) => Math.ceil((game.now() - game.store.kept.openTime) / DAY),
}

/** Whether a map's rules let a player in: all of them, or any one where the row says so. */
export function mayEnter(player: Player, map: string): boolean {
  const { mapIntoRules = [], mapIntoRulesPars = [], andOr } = row('MapPublicCfg', map) ?? {}
  const passed = (rule: string, i: number) =>
    (measures[rule]?.(player) ?? 0) >= (Number(mapIntoRulesPars[i]) || 0)
  return !mapIntoRules.length || (andOr === 1 ? mapIntoRules.some(passed) : mapIntoRules.every(passed))
}
