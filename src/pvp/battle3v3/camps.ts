import type { Message } from '../../../protocol/codec'
import BattleManager from '../battle/BattleManager'

/** The player's side in the fight that goes on. */
export const ownCamp = (): number =>
  BattleManager.lineOf(BattleManager.battle3v3Track?.dataMsg ?? [])?.camp ?? 1

/** The kills of the player's side, and those of the others. */
export function scores(
  lines: readonly Pick<Message<'TrioFighter'>, 'camp' | 'kills'>[],
  camp: number,
): [own: number, others: number] {
  const sum = (isOwn: boolean) =>
    lines.reduce((all, one) => all + ((one.camp === camp) === isOwn ? one.kills : 0), 0)
  return [sum(true), sum(false)]
}
