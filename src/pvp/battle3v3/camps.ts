import type { Message } from '../../../protocol/codec'
import BattleManager from '../battle/BattleManager'

/** The player's side in the current fight. */
export const ownCamp = (): number =>
  BattleManager.lineOf(BattleManager.battle3v3Track?.dataMsg ?? [])?.camp ?? 1

/** The kills of one side and of the other one. */
export function scores(
  lines: readonly Pick<Message<'TrioFighter'>, 'camp' | 'kills'>[],
  camp: number,
): [own: number, others: number] {
  const sum = (isOwn: boolean) =>
    lines.filter(line => (line.camp === camp) === isOwn).reduce((all, { kills }) => all + kills, 0)
  return [sum(true), sum(false)]
}
