import { audition, auditionPrize, PASSED } from '../../../content/pvp/arenas'
import { ProtoId } from '../../../protocol/ids'
import { count } from '../../base/activities'
import { sendMail } from '../../base/goods/mail'
import { notify } from '../../base/people/someone'
import type { Game } from '../../Game'
import type { Term } from '../GuildWar'
import { Melee } from './Melee'
import { placesOf } from './standings'
import { tellArena } from './state'

declare module '../../base/Role' {
  interface Role {
    /** The day on which it has got into the last fifty. */
    fiftyPass?: number
  }
}
declare module '../../disk/Store' {
  interface Kept {
    /** The day of the last audition to which a player came. */
    auditionDay?: number
  }
}

/** Enough defeated opponents lead into the battle of fifty; everybody revives without limit. */
export class Audition extends Melee {
  protected override readonly crowd = 30

  constructor(game: Game, term: Term) {
    super(game, audition, term)
  }

  protected override settle(): void {
    super.settle()
    const { game } = this
    this.payEach(placesOf(this), (player, own) => {
      // one to which nobody came keeps nobody out, nor one that the server has cut short
      if (!own.isLost) game.store.kept.auditionDay = game.today
      if (own.hasLeft) return
      count(player, 'arena')
      const isIn = own.kills >= PASSED
      if (isIn) player.role.fiftyPass = game.today
      else
        sendMail(game, player.id, {
          title: 'mail_arena',
          text: ['mail_arena_audition', this.name],
          things: auditionPrize,
        })
      if (player.region === this.region) this.conclude(player, ProtoId.S_152, { result: isIn ? 1 : 2 })
      notify(player, isIn ? 'e_fifty_in' : 'e_fifty_out')
      tellArena(player)
    })
  }
}
