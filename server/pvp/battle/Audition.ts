import { audition, auditionPrize, PASSED } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { countDeed } from '../../base/activities'
import { sendMail } from '../../base/goods/mail'
import { notify } from '../../base/people/someone'
import type { Game } from '../../Game'
import type { Term } from '../GuildWar'
import { Melee } from './Melee'
import { placesOf, resultCode } from './standings'
import { tellArena } from './state'

declare module '../../base/Role' {
  interface Role {
    /** The day on which the character last passed the audition. */
    fiftyPass?: number
  }
}
declare module '../../disk/Store' {
  interface Kept {
    /** The day of the last audition in which a player took part. */
    auditionDay?: number
  }
}

/**
 * The audition (海选) for the great battle: players who defeat enough opponents pass. Everybody revives without limit.
 */
export class Audition extends Melee {
  protected override readonly crowd = 30

  constructor(game: Game, term: Term) {
    super(game, audition, term)
  }

  protected override settle(): void {
    super.settle()
    const { game } = this
    this.payEach(placesOf(this), (player, entrant) => {
      // an audition without players, or one that the server interrupted, keeps nobody out of the great battle
      if (!entrant.isLost) game.store.kept.auditionDay = game.today
      if (entrant.hasLeft) return
      countDeed(player, 'arena')
      const hasPassed = entrant.kills >= PASSED
      if (hasPassed) player.role.fiftyPass = game.today
      else
        sendMail(game, player.id, {
          title: 'mail_arena',
          text: ['mail_arena_audition', this.name],
          things: auditionPrize,
        })
      if (player.region === this.region)
        this.conclude(player, ProtoId.S_152, { result: resultCode(hasPassed) })
      notify(player, hasPassed ? 'e_fifty_in' : 'e_fifty_out')
      tellArena(player)
    })
  }
}
