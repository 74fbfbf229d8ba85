import type { Message } from '../../../protocol/codec'
import BattleManager from '../battle/BattleManager'

/** The player's side in the current fight; 1 until the server has sent the fighters. */
export const ownCamp = (): number =>
  BattleManager.lineOf(BattleManager.battle3v3Track?.dataMsg ?? [])?.camp ?? 1

/** The kills of one side and of the other one. */
export function scores(
  lines: readonly Pick<Message<'TrioFighter'>, 'camp' | 'kills'>[],
  camp: number,
): [own: number, others: number] {
  let [own, others] = [0, 0]
  for (const line of lines) {
    if (line.camp === camp) own += line.kills
    else others += line.kills
  }
  return [own, others]
}
