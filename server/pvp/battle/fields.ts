// The battlefields that players can enter by themselves: that of the great battle (巅峰之战) and its audition, and a battle
// of ten against ten that they have left.
import { audition, battle, battleField, fifty, fiftyField, fiftySignUp } from '../../../content/pvp/arenas'
import { ArenaButton } from '../../../src/pvp/battle/kinds'
import { type Contest, contestsOf } from '../../base/fights/Contest'
import { Refusal } from '../../base/Refusal'
import { runOf } from '../../base/schedule'
import type { Game } from '../../Game'
import type { Player } from '../../world/Player'

declare module '../../base/Role' {
  interface Role {
    /** The day on which the character last signed up for the great battle. */
    fiftyDay?: number
  }
}

const heldIn = (game: Game): Contest[] => [...contestsOf(game)].filter(({ isOver }) => !isOver)

/** The audition or the great battle, whichever is held now. */
export const fiftyNow = (game: Game): Contest | undefined =>
  heldIn(game).find(({ map }) => map === fiftyField.map)
/** The battle of ten against ten that the player has left, and to which he may return. */
export const battleOf = (player: Player): Contest | undefined =>
  heldIn(player.game).find(
    contest =>
      contest.map === battleField.map && contest.entrants.get(player.id)?.hasLeft && contest.isOpenTo(player),
  )

const hasSigned = ({ role, game }: Player): boolean => role.fiftyDay === game.today

/**
 * The state of the button by which a player signs up for the great battle and enters it, or returns to his battle of
 * ten against ten.
 */
export function buttonOf(player: Player): ArenaButton {
  const { game } = player
  if (runOf(game, battle.id)) return battleOf(player) ? ArenaButton.JOIN : ArenaButton.CLOSED
  if (runOf(game, audition.id) || runOf(game, fifty.id)) {
    if (fiftyNow(game)?.isOpenTo(player)) return ArenaButton.ENTER
    return !hasSigned(player) && maySign(player) ? ArenaButton.JOIN : ArenaButton.CLOSED
  }
  if (!runOf(game, fiftySignUp.id)) return ArenaButton.CLOSED
  return hasSigned(player) ? ArenaButton.SIGNED : ArenaButton.JOIN
}

/**
 * Whether a player may still sign up for the great battle or its audition. If there was an audition today, only players
 * who have passed it may.
 */
function maySign({ game, role }: Player): boolean {
  const { auditionDay, fifty: lastBattle } = game.store.kept
  const wasAuditionHeld = auditionDay === game.today
  if (runOf(game, fiftySignUp.id)) return true
  if (runOf(game, audition.id)) return !wasAuditionHeld
  const run = runOf(game, fifty.id)
  if (!run || lastBattle?.since === run.start) return false
  return !wasAuditionHeld || role.fiftyPass === game.today
}

/** Whether a player is let into the great battle or its audition. */
export const isExpected = (player: Player): boolean => hasSigned(player) && maySign(player)

/** Signs a player up. If the audition or the battle has begun, he may enter at once. */
export function signUpForFifty(player: Player): void {
  const { game, role } = player
  if (!maySign(player)) throw new Refusal('e_contest_closed')
  role.fiftyDay = game.today
}
